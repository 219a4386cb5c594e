namespace Corvelle;

/// <summary>Forwards the calls of its owner to a list of components: those set in its template, otherwise all at and below its object.</summary>
internal class VantorComponentCollection : VantorComponent
{
    internal VantorComponent[] _componentList = [];

    protected override void OnCreate()
    {
        if (_componentList.Length == 0)
            _componentList = [.. Owner.GetBelow<VantorComponent>().Where(component => component != this)];
    }

    public override void ManualStart()
    {
        foreach (var component in _componentList)
            component.ManualStart();
    }

    public override void ManualStop()
    {
        foreach (var component in _componentList)
            component.ManualStop();
    }

    public override void ManualUpdate()
    {
        foreach (var component in _componentList)
            component.ManualUpdate();
    }
}
