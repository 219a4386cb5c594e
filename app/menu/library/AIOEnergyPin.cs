/*
 * Shows which kind of energy a book uses and explains it in a tooltip. Template creates the pin
 * with its three sprites, and SetBook ties it to a book. From then on the book's OnStateChange
 * event calls UpdateUI, which sets the sprite and the tooltip's key together, until another book
 * is set or the pin is destroyed.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>An icon on a book that shows which energy is used for reading it. A tap explains it.</summary>
internal sealed class AIOEnergyPin : VantorUI
{
    internal Picture? _iconImage;
    internal Sprite? _dailyIconSprite;
    internal Sprite? _emptyIconSprite;
    internal Sprite? _premiumIconSprite;

    private AbstractBook? _book;
    private string _locKey = "";

    protected override bool IsPart => true;

    public static SceneObject Template()
    {
        var (icon, ring) = (new Picture { CatchesPointer = false }, OuterEffect.Ring(Theme.SmallHeight / 2));
        var pin = new AIOEnergyPin
        {
            _iconImage = icon,
            _dailyIconSprite = Icon.Sprite(IconName.DailyEnergy, Theme.Saltlight.Accent),
            _emptyIconSprite = Icon.Sprite(IconName.Energy, Theme.Off),
            _premiumIconSprite = Icon.Sprite(IconName.Premium, Theme.Saltlight.Accent),
        };
        var button = new Button { Clicked = pin.UI_Click };
        // The ring marks the selection only when it was made by keys, so selecting the pin in
        // another way doesn't show it.
        button.LookChanged = () => ring.Enabled = button.IsSelected && Selection.IsByKeys;
        return new SceneObject(nameof(AIOEnergyPin))
        {
            Components = { new HitArea(), ring, button, pin },
            Children =
            {
                new SceneObject("Ground") { Components = { Theme.Background(28, Theme.Saltlight.Background.WithAlpha(0.72f)) } }.Filling(4, 4, 4, 4),
                new SceneObject("Icon") { Components = { icon } }.Filling(14, 14, 14, 14),
            },
        }.Sized(Theme.SmallHeight, Theme.SmallHeight);
    }

    public void SetBook(AbstractBook book)
    {
        // Unsubscribes before the field changes, so that a former book can't update the pin any
        // more. Setting the same book twice also leaves just one subscription.
        _book?.OnStateChange -= UpdateUI;
        _book = book;
        book.OnStateChange += UpdateUI;
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Null, as before the first SetBook, leaves the icon and key unchanged. Values other than
        // Premium and Daily share the empty icon.
        switch (_book?.EnergySpendingType)
        {
            case null:
                break;
            case Energie.EnergySpendingType.Premium:
                SetSprites(_premiumIconSprite, "AIO_TOOLTIP_ENERGY_PREMIUM");
                break;
            case Energie.EnergySpendingType.Daily:
                SetSprites(_dailyIconSprite, "AIO_TOOLTIP_ENERGY_DAILY");
                break;
            default:
                SetSprites(_emptyIconSprite, "AIO_TOOLTIP_ENERGY_EMPTY");
                break;
        }
    }

    public void SetSprites(Sprite? icon, string localizationKeyForTooltip)
    {
        _iconImage?.Sprite = icon;
        // Without a sprite the picture is switched off, but the key is still stored for the
        // tooltip.
        _iconImage?.Enabled = icon != null;
        _locKey = localizationKeyForTooltip;
    }

    public void UI_Click() => UI_Tooltip.Instance?.Show(new UI_Tooltip.ToolTipInfos(Owner, _locKey));

    protected override void OnDestroy()
    {
        // Without this the book's event would keep a reference to the destroyed pin and go on
        // calling it.
        _book?.OnStateChange -= UpdateUI;
        base.OnDestroy();
    }
}
