using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The card with the speaker's name. It is hidden for a moment when the speaker changes, and stays when she goes on speaking.</summary>
internal sealed class UI_DialogueSubframeNameCard : VantorUI
{
    internal Label? _label;

    /// <summary>The whole card in the single-story app: cream for the heroine, in the accent colour for others.</summary>
    internal Picture? _background;
    internal Picture? _backgroundLeft;
    internal Picture? _backgroundCenter;
    internal Picture? _backgroundRight;

    /// <summary>Extra width beside the name: x for the heroine, whose picture is shown there, y for all others.</summary>
    internal Vector2 _offsets;

    /// <summary>Distance by which the heroine's card is moved in where her picture would touch the edge of the window.</summary>
    internal float _inset;
    private SceneObject _place = null!;
    private readonly Dictionary<(bool IsHeroine, ScreenType Screen), SlicedSprite> _cards = [];
    private Sprite? _ofHeroine, _ofOthers;
    private string? _lastNameFilled;

    public string? Text
    {
        get => _label?.Text;
        set
        {
            if (_label == null)
                return;
            if (string.IsNullOrEmpty(value))
            {
                Hide();
            }
            else if (value != _lastNameFilled)
            {
                _lastNameFilled = value;
                StartRoutine(nameof(UpdateDisplayStateAndText), UpdateDisplayStateAndText(value));
            }
            else
                Fill(value);
        }
    }

    /// <summary>Loading has ended, also if some sprites are missing: the name is shown without them.</summary>
    public bool SpritesLoaded { get; private set; }

    private static bool IsMultiStory => ConfigSettings.Settings.aioBuild;

    public static SceneObject Template(Palette palette)
    {
        const float end = 33;                    // overlaps the middle by one unit to hide the seam
        var (left, center, right) = (Piece(), Piece(), Piece());
        var card = new UI_DialogueSubframeNameCard
        {
            _label = new Label { Style = Theme.CardTitle with { Size = 40, AutoSize = false, MaxLines = 1, Wrap = false } },
            _backgroundLeft = left,
            _backgroundCenter = center,
            _backgroundRight = right,
            _offsets = new(44, 0),
            _deactivateObjectByDefaultOnHide = false,        // its routines have to run while it is hidden
            _frameToDelayShow = 1,                           // the layout needs a frame to adapt to the name
        };
        SceneObject Place(Picture piece, float side, float x)
        {
            var place = new SceneObject("Piece") { Components = { piece } };
            place.Rect.Anchor = new(side, 0.5f);
            place.Rect.Pivot = new(1 - side, 0.5f);
            (place.Rect.SizeDelta, place.Rect.AnchoredPosition) = (new(end, 72), new(x, 0));
            return place;
        }
        var middle = new SceneObject("Center") { Components = { center }, Children = { Place(left, 0, 1), Place(right, 1, -1) } };
        middle.Rect.Anchor = new(0, 0.5f);
        middle.Rect.Pivot = new(1, 0.5f);
        middle.Rect.SizeDelta = new(0, 72);
        var words = Theme.Text(card._label);
        if (!IsMultiStory)
        {
            card._ofHeroine = Shapes.Lit(palette with { Accent = Theme.Ink, AccentDeep = Color.Lerp(Theme.Ink, Color.Black, 0.08f) }, Theme.ChipCorner, 72);
            card._ofOthers = Shapes.Lit(palette, Theme.ChipCorner, 72);
            card._background = new Picture
            {
                Sprite = card._ofOthers,
                Shape = SpriteShape.Sliced,
                UnitsPerPixel = Shapes.UnitsPerPixel,
                CatchesPointer = false,
            };
            card._label.Style = card._label.Style with { Color = palette.OnAccent };
            words = Theme.Row("Card", 0, words).Sized(height: 72).Arranged(padding: new(32, 0)).With(card._background);
        }
        card._place = new SceneObject("Name") { Components = { new LayoutGroup { Alignment = new(0, 0.5f) } }, Children = { words } }
            .At(IsMultiStory ? 0 : -32, 0, 1200, 72);
        return new SceneObject(nameof(UI_DialogueSubframeNameCard))
        {
            Components = { new Canvas { Enabled = false }, card },
            Children = { middle, card._place },
        };
    }

    /// <summary>In the multi-story app the card is shown when its sprites are loaded.</summary>
    public override void Show()
    {
        if (!IsMultiStory)
            base.Show();
        else if (!IsShown)
            StartRoutine(nameof(ShowDelayed), ShowDelayed());
    }

    /// <summary>Also cancels a card that is about to be shown.</summary>
    public override void Hide()
    {
        StopRoutine(nameof(ShowDelayed));
        StopRoutine(nameof(UpdateDisplayStateAndText));
        base.Hide();
    }

    public void SetAlpha(float alpha)
    {
        foreach (var piece in new[] { _backgroundLeft, _backgroundCenter, _backgroundRight })
            piece?.Color = Color.White.WithAlpha(alpha);
    }

    protected override void OnFirstFrame()
    {
        if (!IsMultiStory)
            return;
        SetAlpha(0);
        StartRoutine(nameof(LoadSprites), LoadSprites());
    }

    private static Picture Piece() => new() { Color = Color.White.WithAlpha(0), CatchesPointer = false };

    private void Fill(string name)
    {
        _label!.Text = name;
        Show();
        if (_backgroundCenter != null)
        {
            VantorRoutineHost.Start(UpdateBackgroundSize());
            VantorRoutineHost.Start(UpdateSprites());
        }
        if (_background == null)
            return;
        _background.Sprite = DialogueController.Instance.IsMainCharacterDialogue ? _ofHeroine : _ofOthers;
        VantorRoutineHost.Start(UpdateBackgroundSizeStandalone());
    }

    private async Coroutine UpdateDisplayStateAndText(string name)
    {
        bool wasShown = IsShown;
        if (wasShown)
            base.Hide();
        await Wait.Seconds(wasShown ? 0.2 : 0.1);
        Fill(name);
    }

    private async Coroutine ShowDelayed()
    {
        await Wait.Until(() => SpritesLoaded);
        base.Show();
    }

    /// <summary>Loads the card sprites of the universe. Where one is missing, the name is shown without a card.</summary>
    private async Coroutine LoadSprites()
    {
        await Wait.Frame;
        await Wait.Until(static () => Progression.Instance.CurrentBook != null);
        string universe = Progression.Instance.CurrentBook!.BookGame.Universe.MachineName;
        foreach (var (screen, owner) in new[] { (ScreenType.Normal, universe), (ScreenType.SecretScene, "secretscene") })
        {
            foreach (var (isHeroine, key) in new[] { (false, "universe_cardname_background_third"), (true, "universe_cardname_background_first") })
            {
                if (AssetsFilesService.Instance.GetAssetFilePathFormat(key, owner) is { } path
                    && await TextureContentHandler.GetResource(path, ConfigSettings.Settings.appName) is { } sprite)
                {
                    _cards[(isHeroine, screen)] = new(sprite.Texture);
                }
            }
        }
        SpritesLoaded = true;
    }

    private async Coroutine UpdateSprites()
    {
        if (_backgroundLeft == null || _backgroundCenter == null || _backgroundRight == null)
            return;
        await Wait.Until(() => SpritesLoaded || !Alive(this));
        if (!Alive(this))
            return;
        var line = DialogueController.Instance;
        bool isHeroine = line.IsMainCharacterDialogue;
        if (_cards.GetValueOrDefault((isHeroine, line.TypeScreen)) is not { } card)
        {
            SetAlpha(0);
            _label?.Color = Color.White;
            return;
        }
        _backgroundLeft.Sprite = card.LeftSprite;
        _backgroundCenter.Sprite = card.CenterSprite;
        _backgroundRight.Sprite = card.RightSprite;
        SetAlpha(1);
        _label?.Color = ReadingArt.InkOnCard(isHeroine, line.TypeScreen);
    }

    /// <summary>Makes the middle part of the card as wide as the name, after the layout of this frame.</summary>
    private async Coroutine UpdateBackgroundSize()
    {
        await Wait.EndOfFrame;
        if (!Alive(this))
            return;
        var (center, width) = (_backgroundCenter!, _label!.Rect.Width);
        var (offset, inset) = Accessibility.Instance.AvatarDisplayMode > 0 ? (0, 0)
            : DialogueController.Instance.IsMainCharacterDialogue ? (_offsets.X, _inset)
            : (_offsets.Y, 0);
        center.Rect.Width = width + offset;
        center.Rect.AnchoredPosition = center.Rect.AnchoredPosition with { X = width + inset };
        if (IsMultiStory)
            _place.Rect.AnchoredPosition = new(inset, 0);
        center.ForceRefreshComponent(0);
    }

    private async Coroutine UpdateBackgroundSizeStandalone()
    {
        await Wait.EndOfFrame;
        if (Alive(this))
            _backgroundCenter.ForceRefreshComponent(0);
    }
}
