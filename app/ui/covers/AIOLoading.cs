using Corvelle.Engine;

namespace Corvelle;

/// <summary>Covers the menus while something loads. A scene that has it starts covered.</summary>
internal sealed class AIOLoading : VantorUI, IOnly<AIOLoading>
{
    internal SceneObject? _loader;

    public static AIOLoading? Instance => Services.Find<AIOLoading>();

    public static SceneObject Template()
    {
        var loader = Cover.Spinner();
        return Cover.Build(new AIOLoading { _loader = loader }, Order.Loading, Look.Here.Night, isOpen: true, loader);
    }

    public override void Show()
    {
        if (_loader != null)
            _loader.Active = true;
        base.Show();
    }

    public override void Hide()
    {
        if (_loader != null)
            _loader.Active = false;
        base.Hide();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Owner.Get<CanvasGroup>() is { } group)
            group.Alpha = 1;
        Show();
    }
}
