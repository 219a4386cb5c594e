using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Small widgets that follow the reader: language, size of the interface, muted sound, a countdown, a switch.</summary>
internal sealed class WidgetSample : Sample
{
    private readonly SoundSource _music = new() { Loop = true };
    private readonly Chrono _chrono = new() { _label = new Label { Style = Look.SectionTitle } };
    private readonly ToggleWidget _switch = new() { _deactivateObjectByDefaultOnHide = false };

    public override SceneObject Build()
    {
        _music.Clip = SoundClip.Load(Resources.Instance.FileOf("sounds/clock", ResourceKind.Sound)!);
        (_switch._statusOn, _switch._statusOff) = (Look.Text("Lamp lit", Look.Body, "LampOn"), Look.Text("Lamp out", Look.Body with { Color = Look.Quiet }, "LampOff"));
        var page = Look.Column("Page", Look.Groups,
            Look.Text("", Look.PageTitle, "Title").Saying("GDPR_TITLE"),
            Look.Text("", Look.Body with { Color = Look.Soft }, "Note").Saying("EXPLI_CONNECTION"),
            Look.Row("Languages", Look.Between, Language("EN"), Language("FR"), Language("RU"), Language("PL")),
            Look.Row("Sizes", Look.Between, Size("Small", 0), Size("Normal", 1), Size("Large", 2)),
            Look.Row("Switches", Look.Between,
                SoundMute.Template(), VibrationMute.Template(), Look.Button("Vibrate", Vibration.Instance.Vibrate), Look.Button("Switch", _switch.UI_Click),
                new SceneObject("Lamp") { Components = { _switch, new LayoutGroup() }, Children = { _switch._statusOn, _switch._statusOff } }),
            new SceneObject("Chrono") { Components = { _chrono, _chrono._label!, _music } },
            Look.Row("Infos", Look.Groups, Info(new AppNameLabelProcessScript()), Info(new AppVersionLabelProcessScript()), Info(new LongIDToLabelProcessScript { _useVersion = true })));
        page.Get<LayoutGroup>()!.Padding = new(Look.Margin, Look.Sections);
        return Screens.Root(page.Filling());
    }

    public override async Steps Play()
    {
        _music.Play();
        _chrono.SetSec(3725.6f);
        _chrono.Go();
        _switch.Init(false);
        await Wait.Seconds(0.2);
        Check(_chrono._label!.Text.StartsWith("01:02:0"), "hours, minutes and seconds");
        await Picture("normal");
        var scaler = Scenes.Find("UI_AiO")!.Get<CanvasScaler>()!;
        await Tap("Large");
        await Wait.Frame;
        Check(scaler.Reference.X == 1920, "fewer units make everything larger, at once");
        await Picture("large");
        await Tap("Small");
        await Tap("RU");
        await Picture("small-russian");
        Check(Scenes.Find("Title")!.Get<Label>()!.Text.StartsWith("Ваше"), "all labels speak the new language");
        await Tap("FR");
        await Tap("Normal");
        await Tap(nameof(SoundMute));
        Check(Mixer.Instance.Paused && MyPrefs.GetInt(VantorPrefs.DEVICE_SOUND_MUTE) == 1, "nothing is heard, and that is remembered");
        await Tap("Switch");
        await Picture("muted-french");
        await Tap("EN");
        await Tap(nameof(SoundMute));
        Check(!Mixer.Instance.Paused, "the sound goes on");
    }

    private static SceneObject Language(string code) => Look.Button(code, () => i18n.GetInstance().ChangeLanguage(code));

    private static SceneObject Size(string name, int mode) => Look.Button(name, () => Accessibility.Instance.UISizeMode = mode);

    private static SceneObject Info(LabelProcessScript script)
    {
        script._launchOnEnabled = true;
        var text = Look.Text("", Look.Note);
        text.Components.Add(script);
        return text;
    }
}
