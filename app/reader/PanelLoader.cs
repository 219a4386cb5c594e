/*
 * Provides an opaque cover with a spinner that is up from creation in the single-story game scene.
 * Template builds it, OnCreate shows it and registers the first instance as the service, and show
 * and hide then work through the VantorUI beside it.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the game scene of the single-story app until <see cref="UI_TransitionPanel"/> covers it.</summary>
internal sealed class PanelLoader : Component
{
    private VantorUI? _ui;

    public VantorUI? UI => _ui;

    public static PanelLoader? GetInstance() => Services.Find<PanelLoader>();

    public static SceneObject Template()
    {
        var cover = Cover.Build(
            new VantorUI { _deactivateObjectByDefaultOnHide = false }, ZOrder.Transition, Theme.Palette.Background, isOpen: true, Cover.Spinner());
        cover.Name = nameof(PanelLoader);
        return cover.With(new PanelLoader());
    }

    public void show()
    {
        // Before OnCreate, or without a VantorUI, _ui is null and the whole object is switched
        // instead.
        if (_ui != null)
            _ui.Show();
        else
            Owner.Active = true;
    }

    public void hide()
    {
        if (_ui != null)
            _ui.Hide();
        else
            Owner.Active = false;
    }

    protected override void OnCreate()
    {
        _ui = Owner.Get<VantorUI>();
        if (!ConfigSettings.Settings.aioBuild && SceneService.GetCurrentSceneType() == SceneType.GAME && _ui != null)
        {
            Owner.Get<CanvasGroup>()?.Alpha = 1;
            _ui.Show();
        }
        // The first instance stays registered; a later one destroys its own object.
        if (GetInstance() != null)
            Owner.Destroy();
        else
            Services.Set(this);
    }
}
