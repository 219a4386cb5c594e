/*
 * Builds the front of the game from a picture and a column of text and buttons, and keeps it up to
 * date. Template creates the tree; once it lives, OnCreate subscribes to changes of book,
 * resolution and language, which all lead to Fill. Fill sets the words at once and requests a
 * picture for the orientation, which Show displays when it arrives.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The face of the app's one game: its picture, and below it name, first words and what can be done.</summary>
internal sealed class GameFront : VantorComponent
{
    private const float WidthOfText = 860, WideRatio = 1600f / 760, TallRatio = 700f / 940;

    internal required Picture _picture;
    internal required AspectFitter _ratio;
    internal required Label _words;

    public static SceneObject Template(SceneObject buttons)
    {
        var front = new GameFront
        {
            _picture = new Picture { Color = Color.White.WithAlpha(0), CatchesPointer = false },
            _ratio = new AspectFitter { Ratio = WideRatio },
            _words = new Label { Style = Look.Body with { Color = Look.Soft } },
        };
        var picture = new SceneObject("Picture") { Components = { front._picture, front._ratio } };
        // Anchored to the whole upper edge without a height of its own, so the height has to come
        // from the AspectFitter.
        picture.Rect.AnchorMin = new(0, 1);
        picture.Rect.AnchorMax = picture.Rect.Pivot = new(1);
        picture.Rect.SizeDelta = default;
        picture.Children.Add(new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling());

        var name = Look.Text("", Look.StoryName, "Name");
        name.Components.Add(new GetEpisodeName());
        var text = Look.Column("Text", Look.Groups, name, Look.Words(front._words, "Words").Sized(width: WidthOfText), buttons).Filling(Look.Margin, Look.Margin, 0, Look.Margin);
        text.Get<LayoutGroup>()!.Alignment = new(0);
        return new SceneObject(nameof(GameFront)) { Components = { front }, Children = { picture, text } }.Filling();
    }

    protected override void OnCreate()
    {
        // Each subscription is paired with its removal, as the publishers could otherwise keep
        // calling a front that is gone.
        Progression.Instance.OnBookChangedEvent += Fill;
        WhenGone(() => Progression.Instance.OnBookChangedEvent -= Fill);
        SafeArea.onResolutionChange += Fill;
        WhenGone(() => SafeArea.onResolutionChange -= Fill);
        RegisterOnLocalizeEvent();
        Fill();
    }

    protected override void OnLocalizeEventHandler() => Fill();

    private void Fill()
    {
        // Without a current game or any season, the present content stays until the next event
        // calls Fill again.
        if (Progression.Instance.CurrentGame?.Seasons is not [var season, ..])
            return;
        _words.Text = season.DisplayDescription;
        if (SafeArea.IsLandscape)
            season.GetAsyncHeaderSprite(sprite => Show(sprite, WideRatio));
        else
            season.GetAsyncThumbnailVerticalListSprite(sprite => Show(sprite, TallRatio));
    }

    private void Show(Sprite? sprite, float ratio)
    {
        // The sprite arrives by callback, when this front may already be gone. A sprite that is
        // already displayed is skipped, so that a repeated Fill doesn't make it arrive again.
        if (!Alive(this) || sprite == null || sprite == _picture.Sprite)
            return;
        _ratio.Ratio = ratio;
        _picture.DisplayAsyncSprite(sprite, null, 1, Look.ArriveTime);
    }
}
