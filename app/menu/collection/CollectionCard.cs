/*
 * Gives collection cards their common frame: picture, shade, words, pin, glow and click. A derived
 * card calls Build once to create the tree, then Fill to request its picture and ShowNews to
 * switch the pin. Fill relies on the glow that Build finds. Users of the card subscribe to
 * OnClick.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Base of the cards that open the next level of the collection. A pin marks cards with new pictures.</summary>
internal abstract class CollectionCard : VantorUI
{
    private const float PinSize = 24;

    internal readonly NotificationWidget _notificationWidget = NotificationWidget.Template(PinSize);

    private CardGlow _light = null!;

    public event Action? OnClick;

    /// <summary>
    /// The sprite may arrive later. A null one changes nothing; any other is faded in and colors
    /// both the card's glow and the room.
    /// </summary>
    protected void Fill(Picture picture, Action<Action<Sprite?>> ask) => picture.Expect(ask, sprite =>
    {
        if (sprite == null)
            return;
        picture.DisplayAsyncSprite(sprite, null, 1, Theme.ArriveTime);
        _light.ShineLike(sprite);
        AIOAbstractPage.LightRoom(this, sprite);
    });

    protected void ShowNews(IEnumerable<SecretScene> scenes)
    {
        // Any stops at the first scene with a notification; an empty list switches the pin off.
        if (scenes.Any(static scene => scene.NotificationsHandler.GetNotificationsCount() > 0))
            _notificationWidget.PlayDefault();
        else
            _notificationWidget.StopDefault();
    }

    /// <param name="shaded">The part of the card that is darkened behind the text, measured from the bottom.</param>
    protected SceneObject Build(float height, float shaded, Picture picture, params SceneObject[] words)
    {
        _deactivateObjectByDefaultOnHide = false;
        var art = Theme.PictureWithPlaceholder(picture, 96);
        picture.Owner.Components.Add(new CropToFit(picture) { Height = 0 });
        var pin = _notificationWidget.Owner;
        (pin.Rect.Anchor, pin.Rect.AnchoredPosition) = (new(1), new(-52));
        var shade = new SceneObject("Shade") { Components = { new Shade { From = FillSide.Bottom } } }.Filling();
        // Lowers the top edge of the shade: 0.5 leaves it on the lower half.
        shade.Rect.AnchorMax = new(1, shaded);
        // The lambda reads OnClick at the moment of the click. Passing the event itself would hand
        // over its present value, without the handlers added after Build.
        var card = Theme.Card("Card", () => OnClick?.Invoke(), Color.Black, [art, shade, .. words, pin]);
        _light = card.GetBelow<CardGlow>().First();
        return AddFadingTo(card).Sized(height: height);
    }
}
