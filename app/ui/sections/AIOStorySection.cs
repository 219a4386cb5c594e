/*
 * Shows one season as a card with a tag, a title, a description and a picture. UpdateUI loads the
 * defaults and asks for the progression, with which Fill looks up the season and either hides the
 * section or builds the card and requests the picture. ShowPicture receives the picture when it is
 * loaded. Translate writes the labels from _season, both at the end of Fill and when the language
 * changes.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A season of a story, as wide as the page.</summary>
internal sealed class AIOStorySection : AIOAbstractSection
{
    /// <summary>From this height on the name is as large as on the story's own page.</summary>
    private const float Tall = 500;

    private const float UsualHeight = 400;

    private readonly Label _tag = new() { Style = Look.Note };
    private readonly Label _title = new();
    private readonly Label _text = new() { Style = Look.Body with { Color = Look.Soft, MaxLines = 3 } };
    private readonly Picture _picture = new();
    private Season? _season;

    public static SceneObject Template() => new("Story")
    {
        Components =
        {
            new Canvas(), new LayoutGroup { Flow = Flow.Column, Widths = ChildSize.Fit }, new PageMargins { IsSection = true },
            new AIOStorySection { _deactivateObjectByDefaultOnHide = false },
        },
    };

    public override void LoadDefaultJsonParameters() => _defaultJsonParameters = AIOToolsSections.LoadSectionDefaultDefinitionJson("story");

    public override void UpdateUI()
    {
        LoadDefaultJsonParameters();
        GetProgression(Fill);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        RegisterOnLocalizeEvent();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UnregisterOnLocalizeEvent();
    }

    protected override void OnLocalizeEventHandler() => Translate();

    private void Fill(Progression progression)
    {
        string name = GetStringJsonValueOrDefault("game", "");
        // The cast drops a fraction, so 2.9 means season 2. The fallback is season 1.
        int number = (int)GetFloatJsonValueOrDefault("season", 1);
        _season = progression.TryGetGame(name, out var game) ? game.GetSeasonBySeasonIndex(number) : null;
        // Set on each run, so that a section hidden for lack of a season appears again once one is
        // found.
        _isDisplayable = Owner.Active = _season != null;
        if (_season == null)
        {
            LogManager.Instance.Log(nameof(AIOStorySection), LogLevel.WARNING, $"No season {number} of \"{name}\" for section \"{Owner.Name}\"", "");
            return;
        }
        var colors = Look.Of(_season.Game.Universe.MachineName);
        _tag.Color = colors.Accent;
        float height = GetFloatJsonValueOrDefault("item_height", UsualHeight);
        // The usual height of 400 gives the style of a page title; a height of exactly 500 already
        // gives that of a story name.
        _title.Style = height < Tall ? Look.PageTitle : Look.StoryName;
        var art = Look.Awaited(_picture);
        _picture.Owner.Components.Add(new CropToFit(_picture) { Side = 0.8f });
        var words = Look.Column("Words", Look.Hair, Look.Words(_tag, "Tag"), Look.Words(_title, "Title"), Look.Words(_text)).Filling(left: Look.Sections);
        // The words end at 52 percent of the width, which leaves the right side of the picture
        // free of text.
        words.Rect.AnchorMax = new(0.52f, 1);
        words.Get<LayoutGroup>()!.Alignment = new(0, 0.5f);
        Owner.Children.Add(Look.Card(_season.Game.MachineName, DisplayComingSoonPopup, Color.Lerp(Color.Black, colors.AccentDeep, 0.4f),
                art, new SceneObject("Shade") { Components = { new Shade() } }.Filling(), words)
            .Sized(height: height));
        Translate();
        _season.GetAsyncThumbnailSprite(AIOSectionsLinkerAsset.LayoutStyle.HorizontalList, ShowPicture);
    }

    /// <summary>
    /// Without a season the labels become empty, because a language change can come before Fill has
    /// found one.
    /// </summary>
    private void Translate()
    {
        _tag.Text = _season?.DisplaySubtitle ?? "";
        _title.Text = _season?.Game.DisplayName ?? "";
        _text.Text = _season?.DisplayDescription ?? "";
    }

    private void ShowPicture(Sprite? sprite)
    {
        // The picture arrives asynchronously, and the section may have been destroyed by then.
        if (sprite == null || !Alive(this))
            return;
        _picture.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
        // The check of the ID keeps other story sections from replacing the page's light when
        // their pictures arrive later.
        if (ID == 0 && Owner.GetAbove<AIOAbstractPage>() is { _roomLight: { } light })
            light.Source = sprite;
    }
}
