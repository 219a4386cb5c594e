using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class AIOAchievementItem
{
    private const float RowHeight = 136, RowHeightTall = 232, PictureWidth = 300, WordsFrom = 320, NumbersWidth = 904;

    internal readonly AIOStepProgressBar _stepProgressBar = AIOStepProgressBar.Template().Get<AIOStepProgressBar>()!;
    internal readonly AIOProgressBar _progressBar = AIOProgressBar.Template().Get<AIOProgressBar>()!;
    internal readonly SceneObject _checkImage = Look.Image(IconName.Done, 36, Look.Saltlight.Accent);
    internal readonly SceneObject _buttonClaim;
    internal readonly SceneObject _containerNotCompleted;
    internal readonly SceneObject _containerCompleted;

    private readonly CanvasGroup _picture = new();
    private readonly SceneObject _edge, _words, _count;

    public AIOAchievementItem()
    {
        _words = Look.Column("Words", 2, Look.Words(_titleLabel, "Title"), Look.Words(_descriptionLabel, "Description")).Arranged(alignment: new(0, 0.5f));
        _buttonClaim = Look.Button("Claim", UI_ClickOnClaim, ButtonKind.Lit).Saying("REWARD_TAKE");
        _buttonClaim.Components.Add(new LeadsOn());              // the next one comes to its place
        _count = Look.Row("Count", Look.Between, Look.Row("Done", Look.Hair, _checkImage, Look.Words(_progressionLabel, "Number")), _buttonClaim)
            .Arranged(alignment: new(1, 0.5f));
        _containerNotCompleted = new SceneObject("Open") { Children = { _stepProgressBar.Owner, Look.Words(_rewardLabel, "Reward"), _progressBar.Owner, _count } }.Filling();
        _containerCompleted = Look.Row("Complete", Look.Between, Look.Text("", Look.Note with { Wrap = false }).Saying("ACHIEVEMENT_COMPLETE"), Look.Image(IconName.Done, 52, Look.Saltlight.Accent))
            .Filling(right: Look.Groups).Arranged(alignment: new(1, 0.5f));
        _edge = new SceneObject("Edge") { Components = { Surround.Glow(Look.Saltlight.Accent, 3, 24), Look.Ground(3, Look.Saltlight.Accent) } };
        (_edge.Rect.AnchorMin, _edge.Rect.AnchorMax, _edge.Rect.Pivot, _edge.Rect.SizeDelta) = (new(0, 0.15f), new(0, 0.85f), new(0, 0.5f), new(6, 0));
    }

    /// <summary>With the gap above it.</summary>
    public static float Height => Look.Between + (SafeArea.IsLandscape ? RowHeight : RowHeightTall);

    public static SceneObject Template() => new AIOAchievementItem().Build();

    private SceneObject Build()
    {
        _icon.CatchesPointer = _gradientBackgroundCompleted.CatchesPointer = false;
        var art = new SceneObject("Art")
        {
            Components = { _picture },
            Children = { new SceneObject("Picture") { Components = { _icon, new CropToFit(_icon) } }.Filling() },
        }.AtEdge(Edge.Left, new(PictureWidth, 0));
        var shine = new SceneObject("Shine") { Components = { new Picture { Sprite = SoftShapes.Glow, IsLight = true, Color = Look.Saltlight.Accent.WithAlpha(0), CatchesPointer = false }, _claimAnimation } }.Filling();
        var ground = Look.Ground(Look.CardCorner, Look.Saltlight.Paper);
        ground.CatchesPointer = false;
        var row = new SceneObject("Row")
        {
            Components = { ground },
            Children =
            {
                new SceneObject("Lift") { Components = { _gradientBackgroundCompleted } }.Filling(),
                new SceneObject("Inside") { Components = { new Mask { Corner = Look.CardCorner } }, Children = { art, shine } }.Filling(),
                _edge, _words, _containerNotCompleted, _containerCompleted,
            },
        }.Filling(top: Look.Between);
        return new SceneObject("Challenge") { Components = { this }, Children = { row } }.AtEdge(Edge.Top);
    }

    /// <summary>All in one line, or the numbers below the words in a tall window.</summary>
    private void Arrange()
    {
        bool isWide = SafeArea.IsLandscape;
        Rect.SizeDelta = new(0, Height);
        float line = isWide ? RowHeight / 2 : 168;
        void FromStart(SceneObject part, float from, float width, float height) => part.At(from, line - height / 2, width, height);
        // However long the row is
        void FromEnd(SceneObject part, float from, float width, float height)
        {
            FromStart(part, -from, width, height);
            part.Rect.Anchor = new(1);
        }
        FromEnd(_count, 580, 540, Look.ButtonHeight);
        if (isWide)
        {
            _words.Filling(left: WordsFrom, right: NumbersWidth + Look.Groups);
            FromEnd(_stepProgressBar.Owner, NumbersWidth, 160, 16);
            FromEnd(_rewardLabel.Owner, 716, 170, 52);
            FromEnd(_progressBar.Owner, 534, 370, 6);
            return;
        }
        _words.Filling(left: WordsFrom, right: Look.Between, top: Look.Tight, bottom: RowHeightTall - Look.Tight - 104);
        FromStart(_stepProgressBar.Owner, WordsFrom, 160, 16);
        FromStart(_rewardLabel.Owner, 460, 170, 52);
        _progressBar.Owner.Filling(left: 620, right: 180, top: line - 3, bottom: RowHeightTall - line - 3);
    }
}
