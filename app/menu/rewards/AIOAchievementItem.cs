/*
 * Shows one challenge as a row and keeps its parts in line with the state of the Achievement
 * behind it. SetDataModel has to come first, since the other methods read Data. Show then calls
 * UpdateUI, which requests the icon, writes the texts and derives progress, colours and visibility
 * from the two flags IsCompleted and IsClaimable. UI_ClickOnClaim only locks the button and starts
 * the claim; the row changes when a later UpdateUI reads the new state.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>The row of a challenge: what to do, how many levels are done, the reward of the next one, and the progress towards it.</summary>
internal sealed partial class AIOAchievementItem : VantorUI
{
    internal readonly Label _titleLabel = new() { Style = Theme.CardTitle with { Size = 40, MaxSize = 40, MaxLines = 1 } };
    internal readonly Label _descriptionLabel = new() { Style = Theme.Small.InLines(2) };
    internal readonly Label _rewardLabel = new()
    {
        Style = Theme.CardTitle with { Wrap = false, MaxLines = 1, Alignment = new(VerticalAlignment.Midline, HorizontalAlignment.Left) },
    };
    internal readonly Label _progressionLabel = new() { Style = Theme.Note with { Color = Theme.Ink, Wrap = false } };
    internal readonly Picture _icon = new FadingPicture();
    internal readonly Picture _gradientBackgroundCompleted = Theme.Background(Theme.CardCorner, Theme.Saltlight.Lift);
    internal readonly MotionPlayer _claimAnimation = new() { Clip = new("taken", 0.9f) { Alpha = { { 0.15f, 0.5f }, { 0.9f, 0 } } } };

    private Achievement? _data;

    protected override bool IsPart => true;

    /// <summary>
    /// The "!" only silences the compiler: before SetDataModel this is null, and reading a member
    /// through it throws.
    /// </summary>
    public Achievement Data => _data!;

    /// <summary>Whether the item is the first in the list. Only that one has a highlighted button.</summary>
    public bool IsFirst { set => _buttonClaim.Get<ButtonFace>()!.Kind = value ? ButtonKind.Primary : ButtonKind.Plain; }

    public void SetDataModel(Achievement achievement)
    {
        _data = achievement;
        Owner.Name = achievement.MachineName;
    }

    public override void Show()
    {
        UpdateUI();
        base.Show();
    }

    public void UpdateUI()
    {
        // Requests the icon only while none is set, so repeated updates don't load it again.
        if (_icon.Sprite == null)
            _icon.Expect(_ => Data.DisplayAsyncSpriteTypeIcon(_icon));
        UpdateLabels();
        UpdateProgressionContent();
    }

    public void UpdateLabels()
    {
        _titleLabel.Text = Data.DisplayTitle;
        _descriptionLabel.Text = Data.DisplayDescription;
        _rewardLabel.Text = Data.Reward?.DisplayTextLight ?? "";
    }

    public void UpdateProgressionContent()
    {
        var (isCompleted, isClaimable) = (Data.IsCompleted, Data.IsClaimable);
        // The number of steps is set once, while the bar still has none.
        if (_stepProgressBar.StepsCount == 0)
            _stepProgressBar.SetStepsNumber(Data.LevelsCount);
        // The level in progress doesn't count as done: with LevelID 3 the bar shows 2, and 3 only
        // when the challenge is completed.
        _stepProgressBar.ProgressValue = isCompleted ? Data.LevelID : Data.LevelID - 1;
        // The cast comes before the division to keep the fraction: 3 of 10 gives 0.3, where a
        // division of integers would give 0.
        _progressBar.SetProgress((float)Data.UserProgression / Data.Goal);
        _progressBar.Owner.Active = !isClaimable;
        // This also unlocks a button that UI_ClickOnClaim has locked, if there is still a reward
        // to claim.
        _buttonClaim.Active = _buttonClaim.Get<Button>()!.Interactable = isClaimable;
        _progressionLabel.Text = $"{Data.UserProgression}/{Data.Goal}";
        _progressionLabel.Color = isClaimable ? Theme.Saltlight.Accent : Theme.Ink;
        _containerNotCompleted.Active = !isCompleted;
        _containerCompleted.Active = isCompleted;
        _checkImage.Active = isClaimable;
        Material.Apply(isCompleted ? GetDisabledMaterial() : null, _icon);
        _picture.Alpha = isCompleted ? 0.5f : 1;
        _titleLabel.Color = isCompleted ? Theme.SecondaryTextColor : Theme.Ink;
        _descriptionLabel.Color = isCompleted ? Theme.HintColor : Theme.SecondaryTextColor;
        _gradientBackgroundCompleted.Enabled = _edge.Active = isClaimable;
    }

    /// <summary>Moves the row to its place in the list.</summary>
    /// <param name="time">Duration in seconds; 0 to move it at once.</param>
    public void TranslateTo(float yRelativePos, float time)
    {
        // The start is read once, before the movement, and each step blends from it: from -200 to
        // -400, a way of 0.5 gives -300. A row that is already in place gets the time 0.
        float from = Rect.AnchoredPosition.Y;
        Glide.Play(this, nameof(TranslateTo), from == yRelativePos ? 0 : time,
            way => Rect.AnchoredPosition = Rect.AnchoredPosition with { Y = float.Lerp(from, yRelativePos, way) }, CubicBezierCurve.EaseInOut);
    }

    public void ReadAllNotifications() => Data.ReadAllNotifications();

    public void UI_ClickOnClaim()
    {
        _buttonClaim.Get<Button>()!.Interactable = false;        // until the server has responded
        _claimAnimation.Play();
        PlaySoundOneShot(InterfaceSounds.Success);
        VantorRoutineHost.Start(Data.AsyncClaimServerSide());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Arrange();
    }

    protected override void OnLocalizeEventHandler() => UpdateLabels();

    protected override void OnAccessibilityChangeEventHandler() => Arrange();
}
