/*
 * Creates and places the parts of one achievement row. The constructor makes the texts, the bars,
 * the claim button and two containers, one for open and one for completed achievements. Build
 * nests them with the picture and the background under one object. Arrange then sets the height
 * and the positions, which depend on the orientation of the screen.
 */
using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOAchievementItem
{
    /// <summary>
    /// WordsFrom leaves 20 units between the picture and the text. NumbersWidth is the distance
    /// from the right end of the row to the start of the step bar in landscape.
    /// </summary>
    private const float RowHeight = 136, RowHeightTall = 232, PictureWidth = 300, WordsFrom = 320, NumbersWidth = 904;

    /// <summary>
    /// Keeps the component of the finished bar; its object joins the row later through Owner.
    /// </summary>
    internal readonly AIOStepProgressBar _stepProgressBar = AIOStepProgressBar.Template().Get<AIOStepProgressBar>()!;
    internal readonly AIOProgressBar _progressBar = AIOProgressBar.Template().Get<AIOProgressBar>()!;
    internal readonly SceneObject _checkImage = Theme.Image(IconName.Done, 36, Theme.Saltlight.Accent);
    internal readonly SceneObject _buttonClaim;
    internal readonly SceneObject _containerNotCompleted;
    internal readonly SceneObject _containerCompleted;

    private readonly CanvasGroup _picture = new();
    private readonly SceneObject _edge, _words, _count;

    public AIOAchievementItem()
    {
        _words = Theme.Column("Words", 2, Theme.Text(_titleLabel, "Title"), Theme.Text(_descriptionLabel, "Description")).Arranged(alignment: new(0, 0.5f));
        _buttonClaim = Theme.Button("Claim", UI_ClickOnClaim, ButtonKind.Primary).Localized("REWARD_TAKE");
        _buttonClaim.Components.Add(new AllowQuickTaps());       // accepts quick taps, because the next item moves to the same place
        _count = Theme.Row("Count", Theme.CardGap, Theme.Row("Done", Theme.TinyGap, _checkImage, Theme.Text(_progressionLabel, "Number")), _buttonClaim)
            .Arranged(alignment: new(1, 0.5f));
        // Fills the row, so Arrange can place the parts in it by distances from the ends of the
        // row. The title and description are outside both containers and don't depend on which one
        // is visible.
        _containerNotCompleted = new SceneObject("Open")
        {
            Children = { _stepProgressBar.Owner, Theme.Text(_rewardLabel, "Reward"), _progressBar.Owner, _count },
        }.Filling();
        _containerCompleted = Theme.Row("Complete", Theme.CardGap,
            Theme.Text("", Theme.Note with { Wrap = false }).Localized("ACHIEVEMENT_COMPLETE"), Theme.Image(IconName.Done, 52, Theme.Saltlight.Accent))
                .Filling(right: Theme.GroupGap).Arranged(alignment: new(1, 0.5f));
        _edge = new SceneObject("Edge") { Components = { OuterEffect.Glow(Theme.Saltlight.Accent, 3, 24), Theme.Background(3, Theme.Saltlight.Accent) } };
        // The anchors span 70% of the row's height and SizeDelta adds nothing to it: a landscape
        // row of 136 gets a bar about 95 high. Both anchors are at 0 horizontally, so there
        // SizeDelta is the full width of 6.
        _edge.Rect.AnchorMin = new(0, 0.15f);
        _edge.Rect.AnchorMax = new(0, 0.85f);
        _edge.Rect.Pivot = new(0, 0.5f);
        _edge.Rect.SizeDelta = new(6, 0);
    }

    /// <summary>The height of a row, including the gap above it.</summary>
    public static float Height => Theme.CardGap + (SafeArea.IsLandscape ? RowHeight : RowHeightTall);

    public static SceneObject Template() => new AIOAchievementItem().Build();

    private SceneObject Build()
    {
        _icon.CatchesPointer = _gradientBackgroundCompleted.CatchesPointer = false;
        var art = new SceneObject("Art")
        {
            Components = { _picture },
            Children = { new SceneObject("Picture") { Components = { _icon, new CropToFit(_icon) } }.Filling() },
        }.AtEdge(Edge.Left, new(PictureWidth, 0));
        // The glow starts fully transparent, so it can't be seen until its alpha is raised.
        var shine = new SceneObject("Shine")
        {
            Components =
            {
                new Picture { Sprite = SoftShapes.Glow, IsAdditive = true, Color = Theme.Saltlight.Accent.WithAlpha(0), CatchesPointer = false },
                _claimAnimation,
            },
        }.Filling();
        var ground = Theme.Background(Theme.CardCorner, Theme.Saltlight.Paper);
        ground.CatchesPointer = false;
        // The mask for the round corners holds just the picture and the shine. The edge is outside
        // it, so its glow isn't cut off. The gap at the top is the one that Height includes, which
        // leaves the row itself exactly RowHeight or RowHeightTall high.
        var row = new SceneObject("Row")
        {
            Components = { ground },
            Children =
            {
                new SceneObject("Lift") { Components = { _gradientBackgroundCompleted } }.Filling(),
                new SceneObject("Inside") { Components = { new Mask { Corner = Theme.CardCorner } }, Children = { art, shine } }.Filling(),
                _edge, _words, _containerNotCompleted, _containerCompleted,
            },
        }.Filling(top: Theme.CardGap);
        return new SceneObject("Challenge") { Components = { this }, Children = { row } }.AtEdge(Edge.Top);
    }

    /// <summary>Places everything in one line or, in portrait, the numbers below the text.</summary>
    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        Rect.SizeDelta = new(0, Height);
        // The vertical centre of the numbers, measured from the top: 68 in landscape, and 168 of
        // 232 in portrait, below the text.
        float line = isWide ? RowHeight / 2 : 168;
        void FromStart(SceneObject part, float from, float width, float height) => part.At(from, line - height / 2, width, height);
        // Positions a part relative to the right end of the row
        void FromEnd(SceneObject part, float from, float width, float height)
        {
            // The start is counted back from the right end: the count begins 580 before it and is
            // 540 wide, so 40 remain free.
            FromStart(part, -from, width, height);
            part.Rect.Anchor = new(1);
        }
        // Shared by both orientations; only its line differs.
        FromEnd(_count, 580, 540, Theme.ButtonHeight);
        if (isWide)
        {
            // The text ends one GroupGap before the step bar, the leftmost of the numbers.
            _words.Filling(left: WordsFrom, right: NumbersWidth + Theme.GroupGap);
            FromEnd(_stepProgressBar.Owner, NumbersWidth, 160, 16);
            FromEnd(_rewardLabel.Owner, 716, 170, 52);
            FromEnd(_progressBar.Owner, 534, 370, 6);
            return;
        }
        // The bottom margin is what remains of the row after the top gap and 104 units of text, so
        // the text is always 104 high.
        _words.Filling(left: WordsFrom, right: Theme.CardGap, top: Theme.SmallGap, bottom: RowHeightTall - Theme.SmallGap - 104);
        FromStart(_stepProgressBar.Owner, WordsFrom, 160, 16);
        FromStart(_rewardLabel.Owner, 460, 170, 52);
        // Stretches with the width of the row. The margins of 165 above and 61 below leave 6 of
        // 232, the same thickness as in landscape.
        _progressBar.Owner.Filling(left: 620, right: 180, top: line - 3, bottom: RowHeightTall - line - 3);
    }
}
