using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens and closes the menu, which also closes after some time without use. Hidden until the reader has answered the consent question.</summary>
internal sealed class UI_MenuButton : VantorUI, ISingleton<UI_MenuButton>
{
    internal const float Size = 80;

    /// <summary>What the down key selects from this button, while the menu is open and while it is closed.</summary>
    internal SceneObject? _navigationNextOpen, _navigationNextClose;

    /// <summary>Seconds without use after which the menu is closed.</summary>
    internal float _openDuration = 4;

    internal float _onAlpha = 1, _offAlpha = 0.72f;

    private readonly Picture _image = Theme.Background(Theme.FieldCorner, Theme.Palette.Background);
    private float _openElapsedTime;
    private SceneObject? _selected;

    public static UI_MenuButton? Instance => Services.Find<UI_MenuButton>();

    public static SceneObject Template(SceneObject? next = null)
    {
        var toggle = new UI_MenuButton { _deactivateObjectByDefaultOnHide = false, _navigationNextClose = next };
        var button = Theme.IconButton(nameof(UI_MenuButton), IconName.Menu, toggle.Toggle, ButtonKind.Words, Size)
            .With(toggle._image, new CanvasGroup { Alpha = 0 }, new TweenUICanvasGroupAlpha { Duration = Theme.ArriveTime }, toggle);
        toggle._image.CatchesPointer = false;
        toggle.SetAlpha(toggle._offAlpha);
        return button;
    }

    public static void CloseStatic() => Instance?.Close();

    public void Toggle()
    {
        if (UI_Menu.Instance is { IsShown: true })
            Close();
        else
            Open();
    }

    public void Open()
    {
        _openElapsedTime = 0;
        SetAlpha(_onAlpha);
        var selected = Selection.Current;
        UI_Menu.Instance?.Show(Parameters);      // these parameters make the back key call Close
        Selection.Current = selected;            // keeps the selection, so that the same key press closes the menu again
        Owner.Get<Button>()!.Links.Down = _navigationNextOpen;
    }

    public void Close()
    {
        SetAlpha(_offAlpha);
        if (UI_Menu.Instance is { IsShown: true } menu)
        {
            bool isOnTop = NavigationService.Instance.CurrentUI == menu;
            menu.Hide();
            if (isOnTop && Selection.Current == null)
                UI_Dialogue.Instance?.ContinueTyping();
        }
        Owner.Get<Button>()!.Links.Down = _navigationNextClose;
    }

    public void UpdateFromConsentStatus()
    {
        if (GDPRService.Instance.ConsentAlreadySet)
            Show();
        else
            Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Parameters.SetCustomHideAction(Close);
        GDPRService.Instance.OnNewGDPRSettingsEvent += GDPRSettingUpdate;
        WhenDestroyed(() => GDPRService.Instance.OnNewGDPRSettingsEvent -= GDPRSettingUpdate);
        UpdateFromConsentStatus();
    }

    protected override void OnFrame()
    {
        if (UI_Menu.Instance is not { IsShown: true } menu || Pointer.IsOver(menu.Owner))
            return;
        if (Selection.Current != _selected)
            (_selected, _openElapsedTime) = (Selection.Current, 0);
        _openElapsedTime += Host.FrameLength;
        if (_openElapsedTime <= _openDuration)
            return;
        _openElapsedTime = 0;
        Close();
    }

    private void GDPRSettingUpdate(bool tracking, bool marketing) => UpdateFromConsentStatus();

    private void SetAlpha(float alpha) => _image.Color = _image.Color.WithAlpha(alpha);
}
