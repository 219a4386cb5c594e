using Corvelle.Engine;

namespace Corvelle;

/// <summary>A row of what a chapter holds beside its story. Its items are kept for the next chapter.</summary>
internal abstract class ChapterExtras<T> : VantorUI where T : VantorUI
{
    internal required Template _templateItem;
    internal Label? _counterLabel;

    /// <summary>None: the items stand in the row itself.</summary>
    internal SceneObject? _content;

    protected Chapter? _chapter;

    private readonly List<T> _listItem = [];

    private SceneObject Content => _content ?? Owner;

    /// <summary>A chapter that holds nothing of the kind leaves the row as it is: clear it before.</summary>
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

    /// <param name="count">So many items are in use.</param>
    protected void Finish(int count, int unlocked, int all)
    {
        foreach (var item in _listItem.Skip(count))
            item.Owner.Active = false;
        _counterLabel?.Text = $"{unlocked}/{all}";
    }
}
