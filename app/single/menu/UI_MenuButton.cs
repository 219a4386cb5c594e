using Corvelle.Engine;

namespace Corvelle;

/// <summary>Opens and closes the menu of the single-story app. It is bright while the menu is open.</summary>
internal sealed class UI_MenuButton : VantorComponent, IOnly<UI_MenuButton>
{
    internal required VantorUI _menu;
    internal float _onAlpha = 1;
    internal float _offAlpha = 0.5f;

    public static UI_MenuButton? Instance => Services.Find<UI_MenuButton>();

    public static SceneObject Template(VantorUI menu)
    {
        var toggle = new UI_MenuButton { _menu = menu };
        var button = Look.IconButton(nameof(UI_MenuButton), IconName.Menu, toggle.Toggle, size: 80);
        button.Components.Add(new CanvasGroup());
        button.Components.Add(toggle);
        button.Rect.Anchor = button.Rect.Pivot = new(1);
        (button.Rect.SizeDelta, button.Rect.AnchoredPosition) = (new(80), new(-Look.MarginTall, -Look.Groups));
        return button;
    }

    public static void CloseStatic() => Instance?.Close();

    public void Toggle()
    {
        if (_menu.IsShown)
            Close();
        else
            Open();
    }

    public void Open() => _menu.Show();

    public void Close()
    {
        if (_menu.IsShown)
            _menu.Hide();
    }

    protected override void OnCreate()
    {
        _menu.OnShowEvent += _ => SetBrightness(_onAlpha);
        _menu.OnHideEvent += _ => SetBrightness(_offAlpha);
        SetBrightness(_offAlpha);
    }

    private void SetBrightness(float alpha) => Owner.Get<CanvasGroup>()!.Alpha = alpha;
}
