using Corvelle.Engine;

namespace Corvelle;

/// <summary>The card of a season. Its picture is loaded when it first comes near the view; a tap opens the season's page.</summary>
internal abstract class AIOAbstractLibrarySectionItem : VantorUI
{
    internal AIOUniverseLogo? _universeLogo;
    internal Label? _universeLabel;
    internal Label _titleLabel = null!;
    internal Label _seasonLabel = null!;
    internal Picture _backgroundImage = null!;

    /// <summary>The icon on a season that is being read.</summary>
    internal SceneObject _progressionCorner = null!;
    internal PicturePlaceholder _imageLoader = null!;

    /// <summary>Lies over the card while its page opens.</summary>
    internal SceneObject _loadingState = null!;
    internal AIOProgressBar _progressBar = null!;
    internal AIOSectionsLinkerAsset.LayoutStyle _layoutStyle;
    internal readonly LayoutElement _layoutElement = new();

    /// <summary>Active only while the card is near the view.</summary>
    internal SceneObject _imageObject = null!;
    internal SceneObject _borderObject = null!;

    /// <summary>The glow of the picture on the page below the card.</summary>
    internal CardGlow _light = null!;

    private AIOAbstractLibrarySection? _section;
    private bool _displayExtras;
    private Season? _season;
    private bool _loadingThumbnail;

    public Season? Season => _season;

    /// <summary>The parameters of the section's type, and its own, which override them.</summary>
    private IEnumerable<Json> SectionParameters => _section == null ? [] : [_section.DefaultParameters, _section.SectionParameters];

    public void SetSeason(Season? season, AIOAbstractLibrarySection section, bool displayExtras)
    {
        (_season, _section, _displayExtras) = (season, section, displayExtras);
        Owner.Name = season?.MachineName ?? "season null";
        CheckChildrenComponentsReferences();
        HandleChildrenComponentsDisplayState(true);
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (_season != null)
            UpdateUISeason(_season);
        UpdateSize();
    }

    /// <summary>Applies the size in the section's parameters.</summary>
    public virtual void UpdateSize()
    {
        foreach (var parameters in SectionParameters)
        {
            SetWidth(parameters["item_width"].AsReal());
            SetHeight(parameters["item_height"].AsReal());
        }
    }

    /// <summary>Applies what the section's parameters contain about the logo and the texts. Call after their styles were set.</summary>
    protected void UpdateWords()
    {
        foreach (var parameters in SectionParameters)
        {
            UpdateUniverseLogo(parameters["item_sub1"]);
            UpdateLabel(_titleLabel, parameters["item_sub2"]);
            UpdateLabel(_seasonLabel, parameters["item_sub3"]);
        }
    }

    public virtual void UpdateUISeason(Season season)
    {
        OnLocalizeEventHandler();
        _universeLogo?.SetUniverse(season.Game.Universe);
        _backgroundImage.Color = Color.White.WithAlpha(0);
        _imageLoader.Enabled = true;
        _progressionCorner.Active = season is { IsInProgress: true, ProgressionPercent: < 1 };
        _progressBar.SetProgress(season.ProgressionPercent);
        _progressBar.Owner.Active = _displayExtras || season.IsInProgress;
        _loadingState.Active = false;
    }

    public void OnClickOnItem()
    {
        if (_season != null && AIOGameOverview.Instance is { } page)
            StartRoutine(nameof(Open), Open(page, AIOGameOverview.For(_season)));
    }

    public void SetWidth(float value)
    {
        if (value > 0)
            _layoutElement.PreferredWidth = value;
    }

    public void SetHeight(float value)
    {
        if (value > 0)
            _layoutElement.PreferredHeight = value;
    }

    public static void SetRectHeight(ScreenRect? rect, float value)
    {
        if (value > 0)
            rect?.Height = value;
    }

    public static void SetFontSize(Label? label, int size)
    {
        if (label != null && size > label.MinSize)
            label.MaxSize = size;
    }

    public static void SetFontAlignment(Label? label, string alignment)
    {
        if (label != null && alignment != "")
            label.Alignment = label.ToTextAlignment(alignment);
    }

    public static void SetVisibility(SceneObject? item, string word)
    {
        if (word != "")
            item?.SetVisibility(word);
    }

    public void UpdateUniverseLogo(Json node)
    {
        if (!node.HasValue || _universeLogo == null)
            return;
        SetRectHeight(_universeLogo.Rect, node["size"].AsReal());
        _universeLogo.SetAlignment(node["alignment"].AsText());
        SetVisibility(_universeLogo.Owner, node["visibility"].AsText());
    }

    public static void UpdateLabel(Label? label, Json node)
    {
        if (!node.HasValue || label == null)
            return;
        SetFontSize(label, node["size"].AsInteger());
        SetFontAlignment(label, node["alignment"].AsText());
        SetVisibility(label.Owner, node["visibility"].AsText());
    }

    public override void OnEnterViewport()
    {
        base.OnEnterViewport();
        _imageObject.Active = true;
        _borderObject.Active = true;
        if (_backgroundImage.Sprite != null)
            _backgroundImage.Enabled = true;
        else if (!_loadingThumbnail)
            LoadThumbnail();
    }

    public override void OnExitViewport()
    {
        base.OnExitViewport();
        _backgroundImage.Enabled = false;
        _imageObject.Active = false;
        _borderObject.Active = false;
    }

    /// <summary>Call when the card's proportions have changed. If its picture wasn't requested yet, it is loaded when the card comes near the view.</summary>
    protected void ReloadThumbnail()
    {
        if (_loadingThumbnail || _backgroundImage.Sprite != null)
            LoadThumbnail();
    }

    protected override void OnLocalizeEventHandler()
    {
        if (_season == null)
            return;
        _titleLabel.Text = _season.Game.DisplayName;
        _seasonLabel.Text = _season.DisplayTitle;
        _universeLabel?.Text = _season.Game.Universe.DisplayName;
    }

    /// <summary>Opens the season's page. Meanwhile only this card is covered, so that the reader sees which page is being loaded.</summary>
    private async Coroutine Open(AIOGameOverview page, UIParameters parameters)
    {
        _loadingState.Active = true;
        _imageLoader.Enabled = false;
        try
        {
            await page.Arrive(parameters);
        }
        finally
        {
            _loadingState.Active = false;
        }
    }

    private void LoadThumbnail()
    {
        _loadingThumbnail = true;
        _season?.GetAsyncThumbnailSprite(_layoutStyle, ShowThumbnail);
    }

    private void ShowThumbnail(Sprite? sprite)
    {
        if (!Alive(this))
            return;
        _imageLoader.Enabled = false;
        if (sprite == null)
            return;                              // _loadingThumbnail stays true, so that the picture isn't requested again
        var cut = new Sprite(sprite.Texture, ExtensionMethods.GetCropSpriteRect(sprite, _backgroundImage, 0.5f, 0.5f));
        _backgroundImage.DisplayAsyncSprite(cut, null, 1, Theme.ArriveTime);
        _backgroundImage.Enabled = _imageObject.Active;
        _loadingThumbnail = false;
        _light.ShineLike(sprite);
    }
}
