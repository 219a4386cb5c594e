/*
 * Lets the size of the interface, a fading picture, a shake and the measurement of the frame rate
 * be tried on one page. The buttons act directly on the shared services or on _picture, while the
 * results come back by themselves: Follow writes the orientation when the resolution changes, and
 * Measure's callback writes the quality. Play presses the buttons and reads the labels.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Orientation of the window, size of the interface, the check of the frame rate, a shake, and a picture that fades in.</summary>
internal sealed class DisplaySample : Sample
{
    private readonly Label _orientation = new() { Style = Theme.PageTitle };
    private readonly Label _quality = new() { Style = Theme.Note };
    private readonly Picture _picture = new() { Color = Color.White.WithAlpha(0) };

    public override SceneObject Build()
    {
        // One translated text holds all the names, separated by semicolons, and the place of a
        // name is its mode: the first sets 0, the second 1. A translation has to keep their order.
        string[] sizes = i18n.Translate("ACCESSIBILITY_UI_OPTIONS").Split(';');
        var buttons = sizes.Select((size, mode) => Theme.Button(size, () => Accessibility.Instance.UISizeMode = mode).Sized(width: 220));
        return Screens.Root(
            new SceneObject("Follow") { Components = { new Follow { Sample = this } } },
            Theme.Text(_orientation, "Way").At(Theme.Margin, Theme.Margin, 900, 80),
            Theme.Row("Sizes", Theme.CardGap, [.. buttons]).At(Theme.Margin, 216, 900, 88),
            Theme.Row("Picture", Theme.CardGap,
                Theme.Button("New picture", ShowPicture).Sized(width: 280),
                Theme.Button("Shake", () => _picture.Rect.Shake(6, 30, 14, 0.75f, null)).Sized(width: 220)).At(Theme.Margin, 328, 900, 88),
            Theme.Button("Measure", Measure, ButtonKind.Primary).At(Theme.Margin, 440, 280, 88),
            Theme.Text(_quality, "Quality").At(Theme.Margin + 304, 440, 600, 88),
            new SceneObject("Photo") { Components = { _picture } }.At(Theme.Margin, 576, 640, 360));
    }

    public override async Coroutine Play()
    {
        // Waits for the settings first, so that a size applied by loading them isn't taken for the
        // effect of the tap.
        await Wait.Until(() => Accessibility.Instance.IsLoaded);
        Check(_orientation.Text == "Landscape", "a wide window is landscape");
        float before = Scenes.Find("Way")!.Rect.WorldScale.X;
        await Tap("Large");
        Check(Scenes.Find("Way")!.Rect.WorldScale.X > before, "the size \"Large\" enlarges the interface");
        await Tap("New picture");
        await Wait.Seconds(0.4);
        Check(_picture.Color.A == 1, "the new picture has faded in");
        await Tap("Shake");
        await Tap("Measure");
        // The measurement needs time; until its callback runs, the label holds only the dots, and
        // the check would fail.
        await Wait.Seconds(2.6);
        Check(_quality.Text.Contains("HIGH"), "the measurement ends with a quality");
        await Picture("large");
        // The size is kept by Accessibility and not by this sample, so it is put back.
        await Tap("Normal");
    }

    private void ShowPicture()
    {
        // Made transparent again, so that each tap shows the whole fade. If no file is found, the
        // picture stays invisible.
        _picture.Color = Color.White.WithAlpha(0);
        if (Resources.Instance.FileOf("lamp", ResourceKind.Picture) is { } file)
            _picture.DisplayAsyncSprite(new Sprite(Texture.Load(file)), null, 1, 0.2f);
    }

    private void Measure()
    {
        _quality.Text = "…";
        Performance.Instance.StartFPSCheck(quality => _quality.Text = $"{quality}: {Performance.Instance.LastAverageFPS} frames per second");
    }

    private sealed class Follow : Component
    {
        public required DisplaySample Sample { get; init; }

        protected override void OnCreate()
        {
            SafeArea.onResolutionChange += Tell;
            // The event tells only of later changes, so the first orientation is written by hand.
            Tell();
        }

        /// <summary>
        /// The event outlives this component, and would go on calling it after the scene is gone.
        /// </summary>
        protected override void OnDestroy() => SafeArea.onResolutionChange -= Tell;

        private void Tell() => Sample._orientation.Text = SafeArea.IsLandscape ? "Landscape" : "Portrait";
    }
}
