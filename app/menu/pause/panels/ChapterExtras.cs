using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the lists with a chapter's secret scenes or bonus stories. Their items are reused for the next chapter.</summary>
internal abstract class ChapterExtras<T> : VantorUI where T : VantorUI
{
    internal required Template _templateItem;
    internal Label? _counterLabel;

    /// <summary>The parent of the items; null if that is this component's own object.</summary>
    internal SceneObject? _content;

    protected Chapter? _chapter;

    private readonly List<T> _listItem = [];

    private SceneObject Content => _content ?? Owner;

    /// <summary>Shows the items of a chapter. If there are none, the list isn't changed, so call <see cref="Clear"/> before.</summary>
    public virtual void SetChapter(Chapter? chapter)
    {
        _chapter = chapter;
        UpdateUI();
    }

    public abstract void UpdateUI();

    public void Clear()
    {
        foreach (var item in Content.Children)
            item.Active = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _listItem.AddRange(Owner.GetBelow<T>(inactive: true));
    }

    protected T ItemAt(int index)
    {
        if (index == _listItem.Count)
            _listItem.Add(_templateItem.MakeIn<T>(Content));
        _listItem[index].Owner.Active = true;
        _listItem[index].Show();
        return _listItem[index];
    }

    /// <param name="count">The number of items in use. All others are hidden.</param>
    protected void Finish(int count, int unlocked, int all)
    {
        foreach (var item in _listItem.Skip(count))
            item.Owner.Active = false;
        _counterLabel?.Text = $"{unlocked}/{all}";
    }
}
