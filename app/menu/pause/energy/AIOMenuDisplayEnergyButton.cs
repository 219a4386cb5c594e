using Corvelle.Engine;
using SkiaSharp;
using static Corvelle.Energie;

namespace Corvelle;

/// <summary>Base of the cards for one pool of energy each. The card is highlighted while this pool pays for reading.</summary>
internal abstract class AIOMenuDisplayEnergyButton : VantorUI
{
    private const float Width = 656, Height = 800, PictureHeight = 445, JewelSize = 100, LineWidth = 96;

    internal readonly Picture _jewelImage = new() { CatchesPointer = false };
    internal readonly Picture _borderImage = new() { CatchesPointer = false };
    internal readonly Sprite _jewelOn = Jewel(isLit: true), _jewelOff = Jewel(isLit: false);
    internal readonly Sprite _borderOn = Border(Theme.Palette.Accent), _borderOff = Border(Theme.Palette.Key);

    /// <summary>The glow of the card; active while it is highlighted.</summary>
    internal readonly SceneObject _backgroundObject = new("Lit");
    internal readonly Label _counterLabel = new() { Style = Theme.StoryName with { MaxLines = 1, Wrap = false } };
    internal readonly Picture _thumbnailImage = new();

    protected Energie? _energy;
    private bool _selected;
    private SceneObject _line = null!;
    private Game? _shown;

    /// <summary>The part of the picture that is kept when it is cropped: 0 is the left.</summary>
    protected virtual float PictureSide => 0.14f;

    protected static AbstractBook? Book => Progression.Instance.CurrentBook;

    public virtual void OnEnergyValuesChangedEventHandler() => UpdateUI();

    public virtual void OnSpendingTypeChangedEventHandler(EnergySpendingType from, EnergySpendingType to) { }

    public virtual void Select() => Mark(true);

    public virtual void UnSelect() => Mark(false);

    public virtual void UpdateUI()
    {
        _jewelImage.Sprite = _selected ? _jewelOn : _jewelOff;
        _borderImage.Sprite = _selected ? _borderOn : _borderOff;
        _backgroundObject.Active = _line.Active = _selected;
    }

    /// <summary>Whether the open book costs no energy.</summary>
    public static bool IsFreeContent() => Book is { } book && (book is SideStory or Season { IsPurchased: true } || Progression.GetCurrentStory() > 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        _energy = GetInstance();
        _energy?.OnEnergySpendingTypeChangedEvent += OnSpendingTypeChangedEventHandler;
        _energy?.OnEnergyValuesChangedEvent += OnEnergyValuesChangedEventHandler;
        WhenDestroyed(() =>
        {
            _energy?.OnEnergySpendingTypeChangedEvent -= OnSpendingTypeChangedEventHandler;
            _energy?.OnEnergyValuesChangedEvent -= OnEnergyValuesChangedEventHandler;
        });
        OnEnergyValuesChangedEventHandler();
    }

    protected void SelectWhen(bool isPaying)
    {
        if (isPaying)
            Select();
        else
            UnSelect();
    }

    /// <summary>For cards without an amount of energy: they are only visible while they apply.</summary>
    protected void ShowOnlyWhen(bool isPaying)
    {
        Owner.Active = isPaying;
        ShowStory();
        SelectWhen(isPaying);
    }

    /// <summary>Uses the picture of the open story, for pools that belong to it.</summary>
    protected void ShowStory()
    {
        if (Book?.BookGame is not { } game || game == _shown)
            return;
        _shown = game;
        _thumbnailImage.Expect(game.GetAsyncBackgroundHeaderSprite);
    }

    /// <param name="picture">The name of one of the shop's pictures.</param>
    protected void ShowBottles(string picture) => _thumbnailImage.Expect(show => Artwork.LoadFromShop(picture, show));

    /// <param name="title">The amount, or a title if there is none.</param>
    /// <param name="text">The explanation below.</param>
    protected SceneObject Build(SceneObject title, SceneObject text)
    {
        _line = Theme.LineUnder(Theme.Palette).FromPoint(new(0), new(LineWidth, 6), new(Theme.GroupGap, 0));
        _backgroundObject.Components.Add(new CardGlow { Color = Theme.Palette.Accent.WithAlpha(CardGlow.AtRest) });
        _backgroundObject.Filling();
        var jewel = new SceneObject("Jewel")
        {
            Children =
            {
                new SceneObject("Border") { Components = { _borderImage } }.Filling(),
                new SceneObject("Stone") { Components = { _jewelImage } }.Filling(),
            },
        }.At(Theme.GroupGap - 4, PictureHeight - 76, JewelSize, JewelSize);
        var words = Theme.Column("Words", Theme.SmallGap, title, text).Filling(Theme.GroupGap, Theme.GroupGap, PictureHeight + Theme.GroupGap);
        var card = PauseCards.Card(_thumbnailImage, PictureHeight, PictureSide, jewel, words);
        var made = new SceneObject(GetType().Name) { Components = { this }, Children = { _backgroundObject, card, _line } };
        return made.With(new OrientationLayout(isTall => made.Sized(isTall ? PageMargins.HalfWidth : Width, Height)));
    }

    /// <summary>Creates the amount of energy with its icon. The number gets smaller if the card is narrow.</summary>
    protected SceneObject Amount() =>
        Theme.Row("Amount", Theme.CardGap,
            Theme.Text(_counterLabel, "Number").With(new LayoutElement { FlexibleWidth = 0 }), Theme.Image(IconName.Energy, 72, Color.White).Sized(72))
                .Arranged(widths: ChildSize.Fit);

    protected static SceneObject Kind(string key) => Theme.Text("", Theme.PageTitle with { MaxLines = 1 }).Localized(key);

    protected static SceneObject Text(string key) => Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }).Localized(key);

    private static Sprite Jewel(bool isLit) =>
        Diamond(("pool", isLit, Theme.Palette), 0.28f,
            isLit ? [Color.Lerp(Theme.Palette.Accent, Color.White, 0.5f), Theme.Palette.AccentDeep]
                : [Theme.Palette.KeyUnderPointer, Theme.Palette.Key]);

    private static Sprite Border(Color edge) => Diamond(("pool's edge", edge), 0.44f, [Theme.Palette.Background, Theme.Palette.Background], edge);

    /// <param name="reach">Half the size of the stone, relative to the size of the picture.</param>
    private static Sprite Diamond(object key, float reach, Color[] colors, Color? edge = null) => Shapes.Drawing(key, JewelSize, JewelSize, (canvas, box) =>
    {
        float half = reach * box.Width / MathF.Sqrt(2) * 1.1f;
        var stone = SKRect.Create(box.MidX - half, box.MidY - half, 2 * half, 2 * half);
        canvas.RotateDegrees(45, box.MidX, box.MidY);
        using var shader = SKShader.CreateLinearGradient(
            new(stone.Left, stone.Top), new(stone.Right, stone.Bottom), [colors[0], colors[1]], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawRoundRect(stone, half / 4, half / 4, paint);
        if (edge is not { } color)
            return;
        using var line = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 3, Color = color };
        canvas.DrawRoundRect(stone, half / 4, half / 4, line);
    });

    private void Mark(bool isSelected)
    {
        _selected = isSelected;
        UpdateUI();
    }
}
