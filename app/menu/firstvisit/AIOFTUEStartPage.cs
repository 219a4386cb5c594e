/*
 * Builds the greeting page and keeps its wide picture placed so that the lamp stays visible beside
 * or above the words. Build puts the picture and both shades into _place, so they move and scale
 * together. OnAfterFrame compares the page's size with the last one and recalculates the place
 * only after a change. The buttons pass control to the AIOFirstTimeUserExperience, which opens the
 * first question, imports a save or skips the visit.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The first page for a new reader: a greeting, and buttons to begin, to import a save, or to skip the questions.</summary>
internal sealed class AIOFTUEStartPage : AIOFTUESubPage
{
    private const float Ratio = 1600f / 720;

    /// <summary>The position of the lamp in the picture, relative to the picture's width.</summary>
    private const float Lamp = 0.63f;

    /// <summary>
    /// The lamp's position in landscape, relative to the window's width, and the
    /// picture's height in portrait, relative to the window's height.
    /// </summary>
    private const float BesideWords = 0.79f, PictureTall = 0.66f;

    private readonly Picture _picture = new() { CatchesPointer = false };
    private readonly SceneObject _place = new("Place");

    /// <summary>The shades behind the texts, one for landscape and one for portrait.</summary>
    private readonly Shade _beside = new() { Color = Theme.Saltlight.Background },
        _below = new() { From = FillSide.Bottom, Deepest = 1, Color = Theme.Saltlight.Background };
    /// <summary>
    /// The size for which _place was last calculated. It starts at zero, so the first real size
    /// triggers the layout.
    /// </summary>
    private Vector2 _size;

    public static SceneObject Template() => new AIOFTUEStartPage { _id = "step_1", _addNavigationHistory = false }.Build();

    protected override void OnCreate()
    {
        base.OnCreate();
        _picture.Expect(static show => Artwork.Load(AssetsFilesService.Instance.GetAssetFilePathFormat("ftue_start"), show));
    }

    protected override void OnAfterFrame()
    {
        if (Rect.Size == _size)
            return;
        _size = Rect.Size;
        // A square window counts as landscape.
        bool isTall = _size.Y > _size.X;
        // In landscape the picture covers the window: 1920 by 1080 gives a height of max(1080,
        // 864) = 1080 and a width of 2400. In portrait, 1080 by 1920 gives about 1267 by 2816.
        float height = isTall ? PictureTall * _size.Y : Math.Max(_size.Y, _size.X / Ratio), width = Ratio * height;
        // Moves the lamp to the wanted point, but no further than the picture's edges allow. In
        // the portrait example that is 540 - 0.63 * 2816, about -1234, within the limits -1736 and
        // 0. In the landscape example the result of about 5 becomes 0, otherwise a gap would open
        // at the left.
        _place.At(Math.Clamp((isTall ? 0.5f : BesideWords) * _size.X - Lamp * width, _size.X - width, 0), 0, width, height);
        (_beside.Enabled, _below.Enabled) = (!isTall, isTall);
    }

    private static SceneObject Logo()
    {
        var lamp = Theme.Image(IconName.Lamp, 44, Theme.Saltlight.Accent).With(OuterEffect.Glow(Theme.Saltlight.Accent.WithAlpha(0.25f), Theme.ChipCorner, 32));
        return Theme.Row("Logo", Theme.SmallGap, lamp,
            Theme.Text(ConfigSettings.Settings.appDisplayName, Theme.ButtonWords with { Font = Theme.Bold, AutoSize = false, Size = 38 }));
    }

    private SceneObject Build()
    {
        var beside = new SceneObject("Beside") { Components = { _beside } }.Filling();
        // The anchor refers to _place, so the shade covers 70 percent of the picture's width, not
        // of the window's.
        beside.Rect.AnchorMax = new(0.7f, 1);
        _place.Children.AddRange(
        [
            new SceneObject("Picture") { Components = { _picture } }.Filling(),
            beside,
            new SceneObject("Below") { Components = { _below } }.Filling(),
        ]);
        _titleLabel.Style = Theme.Greeting;
        _descriptionLabel.Style = Theme.Lead with { Color = Theme.SecondaryTextColor };
        var ways = Theme.Row("Ways", Theme.CardGap,
            Theme.Button("Begin", static () => AIOFirstTimeUserExperience.Instance?.Begin(), ButtonKind.Primary, IconName.Play)
                .Localized("AIO_START_CHAPTER").With(new PressedBy(Key.Enter)),
            Theme.Button("Import", static () => AIOFirstTimeUserExperience.Instance?.ImportSave()).Localized("FTUE_IMPORT"),
            Theme.Button("Skip", static () => AIOFirstTimeUserExperience.Instance?.Skip(1), ButtonKind.Words).Localized("FTUE_SKIP"))
                .Arranged(padding: new(0, 0, Theme.GroupGap, 0), flow: Flow.Wrap, lineSpacing: Theme.SmallGap);
        // The texts get their keys here, because AIOFTUESubPage sets these labels only after
        // LoadPage has given it a step.
        var words = Theme.Column("Words", Theme.SmallGap,
            Theme.Text(_titleLabel, "Title").Localized("AIO_FTUE_1_TITLE").AtMost(1100),
            Theme.Text(_descriptionLabel).Localized("AIO_FTUE_1_DESC").AtMost(860), ways).Arranged(alignment: new(0));
        var inside = new SceneObject { Children = { Logo().At(0, 0, 600, 160), words.Filling(bottom: Theme.Margin) } };
        return Build(this, _id, _place, new SceneObject("Sides") { Components = { new PageSides() }, Children = { inside } }.Filling());
    }
}
