/*
 * Draws one day of the gift series. SetDataModel binds the day and requests its picture but writes
 * no texts, so UpdateUI has to follow. UpdateUI reduces the state of the day to two flags, current
 * and taken, and derives height, marks, darkness and colours from them. The width comes separately
 * through SetWidth, because it depends on how many days share the line, which
 * AIODailyLoginBonusSection knows.
 */
using Corvelle.Engine;
using static Corvelle.DailyLoginBonusLevelItem;

namespace Corvelle;

/// <summary>One day in the series of daily gifts: number, gift and amount. The current day's item is higher than the others, and highlighted.</summary>
internal sealed class AIODailyLoginBonusLevelItem : VantorUI
{
    private const float LAYOUT_SIZE_HEIGHT_NORMAL = 400, LAYOUT_SIZE_HEIGHT_CURRENT = 430;

    /// <summary>
    /// SmallestWidth is the lower limit in SetWidth: a share of 120 becomes 140, a share of 176
    /// stays, and null gives 172. The two dark values are the opacity of the black layer over the
    /// picture.
    /// </summary>
    private const float Width = 172, SmallestWidth = 140, TakenDark = 0.5f, ComingDark = 0.2f;

    internal readonly Label _titleLabel = new() { Style = Theme.Note with { Color = Theme.Ink, Alignment = Theme.Centered, MaxLines = 1 } };
    internal readonly Label _rewardAmountLabel = new() { Style = Theme.CardTitle with { Alignment = Theme.Centered, MaxLines = 1 } };
    internal readonly Picture _rewardThumbnailImage = new();
    internal readonly LayoutElement _layoutElement = new() { PreferredWidth = Width, MinWidth = Width };

    private readonly Picture _dark = new() { CatchesPointer = false };
    private readonly SceneObject _check = Theme.Image(IconName.Done, 44, Theme.Saltlight.Accent);
    private readonly SceneObject _line = Theme.LineUnder(Theme.Saltlight);
    private DailyLoginBonusLevelItem? _data;

    protected override bool IsPart => true;

    public static SceneObject Template() => new AIODailyLoginBonusLevelItem().Build();

    public void SetDataModel(DailyLoginBonusLevelItem data)
    {
        _data = data;
        // LevelID counts from 0, so the first item is named "Day 1".
        Owner.Name = $"Day {data.LevelID + 1}";
        _rewardThumbnailImage.Expect(_ => data.DisplayAsyncSprite(_rewardThumbnailImage));
    }

    public void UpdateUI()
    {
        // Before SetDataModel there is nothing to show, and the item stays as it was built.
        if (_data == null)
            return;
        OnLocalizeEventHandler();
        _rewardAmountLabel.Text = _data.Reward.DisplayTextLight;
        var state = _data.CurrentState;
        // A gift claimed today is both current and taken: the item stays high and underlined, but
        // also gets the check and the dark layer.
        bool isCurrent = state is State.CurrentLevel_ClaimAvailable or State.CurrentLevel_AlreadyClaimed;
        // Defined by exclusion: any state other than claimable now or still to come counts as
        // taken, and so would a state added to the enum later.
        bool isTaken = state is not (State.CurrentLevel_ClaimAvailable or State.LevelNotAlreadyPassed);
        // Minimum and preferred height are set together, so that the layout doesn't squeeze the
        // item below it.
        _layoutElement.PreferredHeight = _layoutElement.MinHeight = isCurrent ? LAYOUT_SIZE_HEIGHT_CURRENT : LAYOUT_SIZE_HEIGHT_NORMAL;
        _line.Active = isCurrent;
        _check.Active = isTaken;
        Material.Apply(isTaken ? GetDisabledMaterial() : null, _rewardThumbnailImage);
        // Taken is tested first, so today's gift goes from 0 to 0.5 once it is claimed. Days to
        // come get 0.2.
        _dark.Color = Color.Black.WithAlpha(isTaken ? TakenDark : isCurrent ? 0 : ComingDark);
        _titleLabel.Color = _rewardAmountLabel.Color = isTaken ? Theme.HintColor : Theme.Ink;
    }

    /// <param name="share">The item's width if all days together fill the line; null for the default width.</param>
    public void SetWidth(float? share) => _layoutElement.PreferredWidth = _layoutElement.MinWidth = Math.Max(SmallestWidth, share ?? Width);

    /// <summary>
    /// A language change can come before the data is set; the title is then empty.
    /// </summary>
    protected override void OnLocalizeEventHandler() => _titleLabel.Text = _data?.DisplayLevel ?? "";

    private SceneObject Build()
    {
        _rewardThumbnailImage.CatchesPointer = false;
        // The order of the children is the order of drawing: background, picture, then the dark
        // layer over both. The mask rounds their corners together.
        var niche = new SceneObject("Niche")
        {
            Components = { new Mask { Corner = Theme.FieldCorner } },
            Children =
            {
                new SceneObject("Night") { Components = { new Picture { Color = Theme.Saltlight.Background, CatchesPointer = false } } }.Filling(),
                new SceneObject("Picture")
                {
                    Components = { _rewardThumbnailImage, new KeepHeight(_rewardThumbnailImage), new CropToFit(_rewardThumbnailImage) },
                }.Filling(),
                new SceneObject("Dark") { Components = { _dark } }.Filling(),
            },
        }.Filling();
        var (title, amount) = (Theme.Text(_titleLabel, "Title"), Theme.Text(_rewardAmountLabel, "Amount"));
        title.AtEdge(Edge.Top, new(-Theme.SmallGap, 38), new(0, -20));
        amount.AtEdge(Edge.Bottom, new(-Theme.SmallGap, 44), new(0, 30));
        // Anchored to the lower edge, so the check keeps its distance from it when the height
        // changes between 400 and 430.
        _check.Rect.Anchor = new(0.5f, 0);
        _check.Rect.SizeDelta = new(44);
        _check.Rect.AnchoredPosition = new(0, 146);
        _line.Rect.Anchor = new(0.5f, 0);
        _line.Rect.SizeDelta = new(64, 6);
        _line.Rect.AnchoredPosition = new(0, 3);
        // Texts, check and line are placed beside the niche and after it, so they are neither cut
        // by its mask nor covered by the dark layer.
        return new SceneObject("Day") { Components = { _layoutElement, this }, Children = { niche, title, amount, _check, _line } };
    }
}
