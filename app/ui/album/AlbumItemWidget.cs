using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A page of the slide show: an unlocked picture as high or as wide as the window, in front of a blurred copy of itself.</summary>
internal sealed class AlbumItemWidget : VantorUI
{
    internal readonly FadingPicture _image = new() { Share = 0.04f, IsFromBothSides = true };
    internal readonly ClickToZoom _clickToZoomScript = new();
    internal readonly Label _titleLabel = new() { Style = Theme.SectionTitle with { Alignment = Theme.Centered } };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor, Alignment = Theme.Centered } };

    private readonly SceneObject _words;
    private readonly AspectFitter _proportions = new();
    private readonly RoomLight _around = new() { IsWhole = true, Color = Color.White.WithAlpha(0.32f) };
    private Vector2 _placed;

    private AlbumItemWidget() =>
        _words = Theme.Column("Words", 0, Theme.Text(_titleLabel, "Title"), Theme.Text(_descriptionLabel, "Description")).Arranged(alignment: new(0.5f, 0));

    public SecretScene? Data { get; private set; }

    public Picture Image => _image;

    /// <summary>Distance of the text from the lower edge.</summary>
    public float Foot { set => _words.Filling(Theme.Margin, Theme.Margin, 0, value); }

    /// <summary>The picture is loaded, or can't be loaded.</summary>
    public bool IsSettled { get; private set; }

    /// <summary>Whether the page is in view or beside the one in view. Only then its picture is kept in memory, because each takes 16 MB.</summary>
    public bool IsNear
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            IsSettled = false;
            if (value)
                StartRoutine(nameof(Load), Load(Data!));
            else
            {
                StopRoutine(nameof(Load));
                SetSprite(null);
            }
        }
    }

    protected override bool IsPart => true;

    public static SceneObject Template() => new AlbumItemWidget { _deactivateObjectByDefaultOnHide = false }.Build();

    public void SetSecretScene(SecretScene scene)
    {
        Data = scene;
        Owner.Name = scene.Name;
        OnLocalizeEventHandler();
    }

    public void SetTitle(string text) => _titleLabel.Text = text;

    public void SetDescription(string text) => _descriptionLabel.Text = text;

    public void SetSprite(Sprite? sprite)
    {
        _clickToZoomScript.Img = sprite;
        _image.Expect(show => show(sprite));
    }

    public void UI_RotateDevice() => Owner.GetAbove<UI_AlbumSecretScenesDiaporama>()?.ToggleOrientation();

    protected override void OnLocalizeEventHandler()
    {
        if (Data is not { } scene)
            return;
        SetTitle(scene.HowToGetTitleText);
        SetDescription(scene.HowToGetMainText);
    }

    /// <summary>Fits the picture into the window, so that all of it is visible whatever shape the window has.</summary>
    protected override void OnAfterFrame()
    {
        if (Rect.Size == _placed)
            return;
        _placed = Rect.Size;
        bool isWide = _placed.X > _placed.Y * _proportions.Ratio;
        var place = _image.Rect;
        (place.AnchorMin, place.AnchorMax) = isWide ? (new Vector2(0.5f, 0), new Vector2(0.5f, 1)) : (new Vector2(0, 0.5f), new Vector2(1, 0.5f));
        place.SizeDelta = default;
        _proportions.Leads = isWide ? LeadingSide.Height : LeadingSide.Width;
        _image.To = isWide ? FillSide.Right : FillSide.Bottom;
    }

    private async Coroutine Load(SecretScene scene)
    {
        _around.Source ??= await scene.GetThumbnail();
        SetSprite(await scene.GetSprite());
        IsSettled = true;
    }

    private SceneObject Build()
    {
        _proportions.Ratio = 4f / 3;
        var art = Theme.PictureWithPlaceholder(_image, 96);
        _image.Owner.With(_proportions, _clickToZoomScript);
        var foot = new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling();
        foot.Rect.AnchorMax = new(1, 0.45f);
        return new SceneObject("Slide")
        {
            Components = { new Baked(), this },
            Children = { new SceneObject("Around") { Components = { _around } }.Filling(), art, foot, _words },
        };
    }
}
