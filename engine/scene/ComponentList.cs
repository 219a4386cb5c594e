/*
 * Keeps the components of one object and drives the start and end of their lives. Add links a
 * component to the object and wakes it if the object is active; Remove unlists it and finishes it.
 * Each change builds a new array, so callbacks can add or remove components without disturbing a
 * running loop.
 */
using System.Collections;

namespace Corvelle.Engine;

/// <summary>The components of an object. If the object is active, adding a component calls its <c>OnCreate</c> immediately.</summary>
public sealed class ComponentList : IEnumerable<Component>
{
    private readonly SceneObject _owner;
    private Component[] _items = [];

    internal ComponentList(SceneObject owner) => _owner = owner;

    public int Count => _items.Length;

    public void Add(Component component)
    {
        // Remove leaves Owner set, so a removed component is refused here too.
        if (component.Owner != null)
            throw new InvalidOperationException($"This {component.GetType().Name} already belongs to \"{component.Owner.Name}\".");
        _items = [.. _items, component];
        component.Owner = _owner;
        Layout.Changed(_owner);
        if (_owner.ActiveInTree)
            component.Wake();
    }

    /// <summary>Removes a component and destroys it immediately.</summary>
    public void Remove(Component component)
    {
        if (component.Owner != _owner || component.IsDestroyed)
            return;
        _items = [.. _items.Where(item => item != component)];
        // Set before Finish, so that Alive is already false in OnDestroy and a repeated Remove
        // from there returns at once.
        component.IsDestroyed = true;
        component.Finish();
        Layout.Changed(_owner);
    }

    public Enumerator GetEnumerator() => new(_items);

    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => ((IEnumerable<Component>)_items).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => _items.GetEnumerator();

    /// <summary>Loops without allocating.</summary>
    public struct Enumerator(Component[] items)
    {
        private int _at = -1;

        public readonly Component Current => items[_at];

        public bool MoveNext() => ++_at < items.Length;
    }
}
