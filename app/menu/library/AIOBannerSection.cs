using Corvelle.Engine;

namespace Corvelle;

/// <summary>A picture that opens a story, a universe, an event or a link. If that isn't available, the banner hides and leaves its slide show.</summary>
internal sealed partial class AIOBannerSection : AIOAbstractSection
{
    internal readonly Picture _image = new();

    /// <summary>The children are alternative layouts for the texts and for the announcement. One of each is active.</summary>
    internal SceneObject _textContainer = null!;
    internal SceneObject _announceContainer = null!;
    internal Picture _announceImage = null!;
    internal PicturePlaceholder _loader = null!;
    internal Label[] _titleLabels = [];
    internal Label[] _subtitleLabels = [];
    internal Label[]? _announceLabels;
    internal LayoutElement? _layoutElement;

    /// <summary>The glow of the picture on the page below the banner.</summary>
    internal CardGlow _light = null!;

    /// <summary>The part of the picture that is kept when it is cropped; 0 is the bottom, where the figures are.</summary>
    private const float FigureHeight = 0.2f;

    /// <summary>The time with which the start and end times of all banners are compared: that of the first comparison.</summary>
    private static readonly PerRun<DateTime> _start = new(static () => Clock.UtcNow);

    private string _type = "none";
    private BannerTarget _target = BannerTarget.None;
    private Season? _season;
    private Callback? _actionOnClick;
    private Routine? _textureDownloadRoutine;
    private Sprite? _sprite;

    public override void LoadDefaultJsonParameters() => _defaultJsonParameters = AIOToolsSections.LoadSectionDefaultDefinitionJson("contentbanner");

    public override void UpdateUI()
    {
        if (!_jsonSectionParameters.HasValue)
        {
            Log.Error($"There is no JSONSection Parameters for : {Owner.Name}");
            DoNotDisplay();
            return;
        }
        _announceLabels ??= [.. _announceContainer.GetBelow<Label>(inactive: true)];
        if (!IsInTime())
        {
            DoNotDisplay();
            return;
        }
        LoadPicture();
        if (!_defaultJsonParameters.HasValue)
            LoadDefaultJsonParameters();
        _type = _jsonSectionParameters["type"].Text ?? "none";
        Choose(_textContainer, "text_layout");
        Choose(_announceContainer, "announce_layout");
        _announceContainer.Active = _type != "none";
        PlaceButtons();
        string[] action = _jsonSectionParameters["action"].AsText().Split(':');
        _target = action is [var kind, var value] ? BannerTarget.RetrieveBooks(kind, value) : BannerTarget.None;
        OnLocalizeEventHandler();
        if (!_isDisplayable)
            return;
        UpdateCardBasedOnTypeAndAction(GetBoolJsonValueOrDefault("color", true));
    }

    public void UI_Click() => _actionOnClick?.Invoke();

    public void DoNotDisplay()
    {
        Owner.Active = false;
        _isDisplayable = false;
        Owner.GetAbove<AIOSlideShow>()?.RemoveItem(this, destroyItem: true);
    }

    /// <summary>Sets the texts. Null leaves the labels unchanged.</summary>
    public void SetText(string? title, string? subtitle)
    {
        Write(_titleLabels, title, "size_text1");
        Write(_subtitleLabels, subtitle, "size_text2");
    }

    public void UpdateCardBasedOnTypeAndAction(bool useUniverseColor) =>
        _announceImage.Color = useUniverseColor && _target.HomeUniverse is { } universe ? universe.MainColor : Theme.Announcement;

    public void UpdateThumbnailCrop()
    {
        if (_sprite == null)
            return;
        // The picture of a low banner has its subject in the middle. In portrait a part further left is kept, which moves the subject away from the text.
        float side = IsLine && !SafeArea.IsLandscape ? 0.37f : 1;
        var cut = new Sprite(_sprite.Texture, ExtensionMethods.GetCropSpriteRect(_sprite, _image, side, FigureHeight));
        _image.DisplayAsyncSprite(cut, null, 1, Theme.ArriveTime);
    }

    public async Coroutine UpdateLayoutElementToScreenSize()
    {
        await Wait.EndOfFrame;
        await Wait.EndOfFrame;
        if (!Alive(this))
            return;
        _layoutElement ??= Owner.Get<LayoutElement>();
        if (VantorUIRoot.Instance is { } root)
            _layoutElement?.PreferredWidth = root.Rect.Width;
        await Wait.EndOfFrame;
        if (Alive(this))
            UpdateThumbnailCrop();
    }

    protected override void OnFirstFrame() => VantorRoutineHost.Start(UpdateLayoutElementToScreenSize());

    protected override void OnDestroy()
    {
        _textureDownloadRoutine?.Stop();
        base.OnDestroy();
    }

    protected override void OnAccessibilityChangeEventHandler()
    {
        PlaceButtons();
        VantorRoutineHost.Start(UpdateLayoutElementToScreenSize());
    }

    protected override void OnLocalizeEventHandler()
    {
        if (!Alive(this) || !_jsonSectionParameters.HasValue)
            return;
        if (_type is not ("" or "none"))
            _announceLabels.SetTextToLabels(Translate($"BANNER_{_type}"));
        SetText("", "");
        _actionOnClick = null;
        if (!UpdateTextBasedOnTypeAndAction(_type))
        {
            DoNotDisplay();
            return;
        }
        SetText(TextOf("title_key"), TextOf("subtitle_key"));
    }

    private static string Translate(string key) => i18n.Translate(key.ToUpperInvariant());

    private string? TextOf(string parameter) => _jsonSectionParameters[parameter].Text is { Length: > 0 } key ? Translate(key) : null;

    private void Write(Label[] labels, string? text, string sizeParameter)
    {
        if (text == null)
            return;
        labels.SetTextToLabels(text);
        if (GetFloatJsonValueOrDefault(sizeParameter, -1) is > 0 and var size)
            labels.SetTextSizeToLabels(size);
    }

    private void Choose(SceneObject? ways, string parameter)
    {
        if (ways is { Children.Count: > 0 and var count })
            ways.SetActiveChildOnly(Math.Clamp(_jsonSectionParameters[parameter].AsInteger(), 0, count - 1));
    }

    /// <summary>Whether the banner's period has begun and isn't over. Preview builds also show banners before their period.</summary>
    private bool IsInTime()
    {
        var now = _start.Value;
        long start = _jsonSectionParameters["start_time"].Long ?? 0, end = _jsonSectionParameters["end_time"].Long ?? 0;
        bool hasBegun = start == 0 || now >= DateParser.DateTimeFromUnixTimestamp(start) || ConfigSettings.Settings.PreviewBuild;
        return hasBegun && (end == 0 || now <= DateParser.DateTimeFromUnixTimestamp(end));
    }

    private void LoadPicture()
    {
        _image.Color = Color.White.WithAlpha(0);
        _loader.Enabled = true;
        if (_jsonSectionParameters["id"].Text is not { Length: > 0 } id)
            return;
        _textureDownloadRoutine?.Stop();
        string folder = AssetsFilesService.Instance.GetAssetFilePathFormat("banners_folder") ?? "";
        _textureDownloadRoutine = VantorRoutineHost.Start(Download(folder + id));
    }

    private async Coroutine Download(string path) => ShowPicture(await TextureContentHandler.GetResource(path), path);

    private void ShowPicture(Sprite? sprite, string path)
    {
        if (!Alive(this))
            return;
        if (sprite != null)
        {
            _sprite = sprite;
            UpdateThumbnailCrop();
            _loader.Enabled = false;
            _light.ShineLike(sprite);
            AIOAbstractPage.LightRoom(this, sprite);
        }
        else if (_image.Sprite == null)
        {
            Log.Error("Banner sprite not found", $"{path} for : {_sectionName}");
            if (!ConfigSettings.Settings.testBuild)
                DoNotDisplay();
        }
        else
            _image.Color = Color.White;
    }
}
