using Corvelle.Engine;

namespace Corvelle;

/// <summary>A tab that stands for a universe, with its picture.</summary>
internal class AIOUniverseTabItemBase : TabButton
{
    internal Picture? _logoImage;
    internal Picture? _overlayBackgroundImage;
    internal AIOUniverseLogo? _overlayUniverseLogo;
    internal Label? _overlayLabel;

    protected Universe? _universe;

    public Universe? Universe => _universe;

    public void SetUniverse(Universe universe)
    {
        _universe = universe;
        Owner.Name = universe.MachineName;
        ID = universe.MachineName;
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    public virtual void UpdateUI()
    {
        if (_universe is not { } universe)
            return;
        if (_logoImage != null)
        {
            _logoImage.Color = Color.White.WithAlpha(0);
            universe.GetAsyncLibraryLogoSprite(sprite =>
            {
                if (!Alive(this) || sprite == null || universe != _universe)
                    return;
                _logoImage.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
                TriggerProcessScripts();
            });
        }
        SetOverlayBackgroundColor();
        _overlayUniverseLogo?.SetUniverse(universe);
        OnLocalizeEventHandler();
    }

    /// <summary>Games that are out.</summary>
    public virtual int GetStoriesCount() => _universe?.GetAllGames().Count(static game => game.IsReleased) ?? 0;

    public virtual void SetOverlayBackgroundColor() => _overlayBackgroundImage?.Color = _universe!.MainColor;

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler()
    {
        int count = GetStoriesCount();
        string text = i18n.GetInstance().getTranslation(count == 1 ? "STORIES_COUNT_SINGULAR" : "STORIES_COUNT_PLURAL").Replace("{X}", $"{count}");
        _overlayLabel?.Text = $"[ICON_STORY] {text}".FormatIconsMarkup();
    }
}
