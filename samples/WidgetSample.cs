/*
 * Puts buttons for language, size, sound and vibration on a page with a clock and a lamp, and
 * checks that a press takes effect at once. The clock, the switch and the music are fields,
 * because Build places them on the page and Play then starts them directly. Language, size and
 * mute apply to the whole app, so each step of Play begins with what the earlier ones have chosen.
 * The last presses leave English, the normal size and sound that is turned on.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Small widgets for the reader's settings (language, size of the interface, muted sound), a countdown and a switch.</summary>
internal sealed class WidgetSample : Sample
{
    private readonly SoundSource _music = new() { Loop = true };
    private readonly Chrono _chrono = new() { _label = new Label { Style = Theme.SectionTitle } };
    private readonly ToggleWidget _switch = new() { _deactivateObjectByDefaultOnHide = false };

    public override SceneObject Build()
    {
        _music.Clip = SoundClip.Load(Resources.Instance.FileOf("sounds/clock", ResourceKind.Sound)!);
        (_switch._statusOn, _switch._statusOff) = (Theme.Text("Lamp lit", Theme.Body, "LampOn"),
            Theme.Text("Lamp out", Theme.Body with { Color = Theme.HintColor }, "LampOff"));
        // The two texts of the switch have to be assigned before this tree is built, because the
        // lamp takes them as its children.
        var page = Theme.Column("Page", Theme.GroupGap,
            Theme.Text("", Theme.PageTitle, "Title").Localized("GDPR_TITLE"),
            Theme.Text("", Theme.Body with { Color = Theme.SecondaryTextColor }, "Note").Localized("EXPLI_CONNECTION"),
            Theme.Row("Languages", Theme.CardGap, Language("EN"), Language("FR"), Language("RU"), Language("PL")),
            Theme.Row("Sizes", Theme.CardGap, Size("Small", 0), Size("Normal", 1), Size("Large", 2)),
            Theme.Row("Switches", Theme.CardGap,
                SoundMute.Template(), VibrationMute.Template(), Theme.Button("Vibrate", Vibration.Instance.Vibrate), Theme.Button("Switch", _switch.UI_Click),
                new SceneObject("Lamp") { Components = { _switch, new LayoutGroup() }, Children = { _switch._statusOn, _switch._statusOff } }),
            new SceneObject("Chrono") { Components = { _chrono, _chrono._label!, _music } },
            Theme.Row("Infos", Theme.GroupGap, Info(new AppNameLabelProcessScript()), Info(new AppVersionLabelProcessScript()),
                Info(new LongIDToLabelProcessScript { _useVersion = true })));
        page.Get<LayoutGroup>()!.Padding = new(Theme.Margin, Theme.SectionGap);
        return Screens.Root(page.Filling());
    }

    public override async Coroutine Play()
    {
        _music.Play();
        // 3725.6 seconds are 1 hour, 2 minutes and 5.6 seconds. The check below leaves out the
        // last digit, so it holds for any second from 01:02:00 to 01:02:09 and doesn't depend on
        // the exact frame.
        _chrono.SetSec(3725.6f);
        _chrono.Go();
        _switch.Init(false);
        await Wait.Seconds(0.2);
        Check(_chrono._label!.Text.StartsWith("01:02:0"), "the clock shows hours, minutes and seconds");
        await Picture("normal");
        var scaler = Scenes.Find("UI_AiO")!.Get<CanvasScaler>()!;
        await Tap("Large");
        await Wait.Frame;
        Check(scaler.Reference.X == 1920, "the size \"Large\" reduces the units of the canvas at once, which enlarges everything");
        await Picture("large");
        await Tap("Small");
        await Tap("RU");
        await Picture("small-russian");
        // The title was built with a key instead of a text, so its words depend on the language.
        // Comparing the first word is enough to tell that it was replaced.
        Check(Scenes.Find("Title")!.Get<Label>()!.Text.StartsWith("Ваше"), "all labels change to the chosen language");
        await Tap("FR");
        await Tap("Normal");
        await Tap(nameof(SoundMute));
        Check(Mixer.Instance.Paused && MyPrefs.GetInt(VantorPrefs.DEVICE_SOUND_MUTE) == 1, "the switch mutes all sound, and its state is stored");
        await Tap("Switch");
        await Picture("muted-french");
        await Tap("EN");
        await Tap(nameof(SoundMute));
        Check(!Mixer.Instance.Paused, "the second press on the switch turns the sound on again");
    }

    /// <summary>
    /// The code is the button's text, the argument for ChangeLanguage and the name by which Play
    /// taps the button, so the three can't drift apart.
    /// </summary>
    private static SceneObject Language(string code) => Theme.Button(code, () => i18n.GetInstance().ChangeLanguage(code));

    /// <summary>
    /// Build passes 0, 1 and 2 for small, normal and large. Assigning UISizeMode is all the button
    /// does, so the canvas has to follow from that alone.
    /// </summary>
    private static SceneObject Size(string name, int mode) => Theme.Button(name, () => Accessibility.Instance.UISizeMode = mode);

    private static SceneObject Info(LabelProcessScript script)
    {
        // Set before the script is added below, so that the flag is already in place when the
        // script becomes active. The label begins empty and leaves its text to the script.
        script._launchOnEnabled = true;
        var text = Theme.Text("", Theme.Note);
        text.Components.Add(script);
        return text;
    }
}
