/*
 * Keeps the ordered children of one parent in step with the links that point back from each child.
 * Add and AddRange go through Insert, which stores the child, links it and, if the parent is in a
 * scene, brings it in there. Move only reorders, while Take drops the entry and clears both links.
 */
using System.Collections;

namespace Corvelle.Engine;

/// <summary>The children of an object, first one drawn first.</summary>
public sealed class ChildList : IReadOnlyList<SceneObject>
{
    private readonly SceneObject _parent;
    private SceneObject[] _items = [];           // replaced on every change, so that running loops keep their snapshot

    internal ChildList(SceneObject parent) => _parent = parent;

    public int Count => _items.Length;

    public SceneObject this[int index] => _items[index];

    public void Add(SceneObject child) => Insert(_items.Length, child);

    public void AddRange(IEnumerable<SceneObject> children)
    {
        // If one child is refused, the exception leaves the earlier ones added.
        foreach (var child in children)
            Add(child);
    }

    public void Insert(int index, SceneObject child)
    {
        if (child.IsDestroyed)
            throw new InvalidOperationException($"\"{child.Name}\" has been destroyed. Build a new one.");
        if (child.Parent != null || child.Scene != null)
            throw new InvalidOperationException($"\"{child.Name}\" already has a place. Use MoveTo.");
        // With [a, b] and index 1 this gives [a, child, b]. An index outside 0 to Count throws
        // here, before the child is linked.
        _items = [.. _items[..index], child, .. _items[index..]];
        child.Parent = _parent;
        child.Rect.Follow();
        Layout.Changed(child);
        _parent.Touch();
        if (_parent.Scene == null)
            return;
        // The array and Parent are already set, so code that runs on entering finds the child in
        // its place.
        child.Enter(_parent.Scene);
        child.Refresh();
    }

    public int IndexOf(SceneObject child) => Array.IndexOf(_items, child);

    /// <summary>Changes the order: the child moves to this index.</summary>
    public void Move(SceneObject child, int index)
    {
        // The index counts among the other children: in [a, b, c], moving a to 1 gives [b, a, c].
        var others = _items.Where(item => item != child).ToArray();
        index = Math.Clamp(index, 0, others.Length);
        _items = [.. others[..index], child, .. others[index..]];
        Layout.Changed(child);
        _parent.Touch();
    }

    public Enumerator GetEnumerator() => new(_items);

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => ((IEnumerable<SceneObject>)_items).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => _items.GetEnumerator();

    /// <summary>Removes a child without destroying it.</summary>
    internal void Take(SceneObject child)
    {
        _items = [.. _items.Where(item => item != child)];
        child.Parent = null;
        child.Scene = null;
    }

    /// <summary>Loops without allocating.</summary>
    public struct Enumerator(SceneObject[] items)
    {
        /// <summary>
        /// Starts before the first item, so Current is valid only after MoveNext has returned true.
        /// </summary>
        private int _at = -1;

        public readonly SceneObject Current => items[_at];

        public bool MoveNext() => ++_at < items.Length;
    }
}
