/*
 * Builds a cover with a spinner and a line of text below it, and shows it as soon as it is
 * created. Show and Hide switch the spinner and leave the rest to the base class. The text is set
 * on creation, and again when the settings are initialised or the texts are localized.
 */
using System.Numerics;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the menus while something loads. During maintenance of the server it also says so. A scene that contains it starts covered.</summary>
internal sealed class AIOLoading : VantorUI, ISingleton<AIOLoading>
{
    private static readonly Vector2 _textSize = new(1000, 160), _belowLoader = new(0, -220);

    internal SceneObject? _loader;
    internal readonly Label _restLabel = new() { Style = Theme.Body with { Alignment = Theme.Centered } };

    public static AIOLoading? Instance => Services.Find<AIOLoading>();

    public static SceneObject Template()
    {
        var loader = Cover.Spinner();
        var screen = new AIOLoading { _loader = loader };
        var rest = Theme.Text(screen._restLabel, "Rest");
        (rest.Rect.SizeDelta, rest.Rect.AnchoredPosition) = (_textSize, _belowLoader);
        return Cover.Build(screen, ZOrder.Loading, Theme.Palette.Background, isOpen: true, loader, rest);
    }

    public override void Show()
    {
        if (_loader != null)
            _loader.Active = true;
        base.Show();
    }

    public override void Hide()
    {
        // The spinner goes at once, even if the cover itself is still fading out.
        if (_loader != null)
            _loader.Active = false;
        base.Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Makes the cover opaque before it is shown, so that nothing behind it shines through
        // meanwhile.
        if (Owner.Get<CanvasGroup>() is { } group)
            group.Alpha = 1;
        Show();
        ConfigSettings.OnInitEvent += TellRest;
        // The event is static and would otherwise keep calling a destroyed cover.
        WhenDestroyed(() => ConfigSettings.OnInitEvent -= TellRest);
        TellRest();
    }

    protected override void OnLocalizeEventHandler() => TellRest();

    private void TellRest() =>
        _restLabel.Text = SavesManager.IsInMaintenance ? MaintenanceWidget.GetRestText(ConfigSettings.Settings.maintenanceEndTimeStamp) : "";
}
