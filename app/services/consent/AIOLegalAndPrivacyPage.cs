/*
 * Shows the consent question in a navigation frame of its own, and returns to the earlier frame
 * when it closes. ShowIfNeeded goes through GDPRService, which calls Show only while no answer is
 * stored; the base class then runs Prepare before the page appears. After the answer is saved,
 * DoHide in the base class calls Hide. The explanations are folded up at each showing until the
 * reader presses the button for more.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Asks a new reader, once, for her consent to tracking and marketing. She can only answer or quit the app.</summary>
internal sealed class AIOLegalAndPrivacyPage : ConsentPage, ISingleton<AIOLegalAndPrivacyPage>
{
    private const string Frame = "GDPRConsent";

    /// <summary>Additional space between the switches and the explanations below them.</summary>
    private const float GapAbove = Theme.GroupGap - Theme.SmallGap;

    internal readonly AiOAutoResizableHeader _moreInfosUI = new() { _targetHeight = (0, 0) };
    internal Button _moreInfosButton = null!;
    private readonly Label _details = new() { Style = Theme.Body with { Color = Theme.SecondaryTextColor } };
    private string? _frameBefore;

    public static AIOLegalAndPrivacyPage? Instance => Services.Find<AIOLegalAndPrivacyPage>();

    public static SceneObject Template() => new AIOLegalAndPrivacyPage().Build();

    /// <summary>Opens the page unless the reader has answered before.</summary>
    public static void ShowIfNeeded() => GDPRService.Instance.RequestPopupSettings(null);

    public override void Hide()
    {
        if (!IsShown)
            return;
        var navigation = NavigationService.Instance;
        navigation.RemoveFrame(Frame);
        if (_frameBefore != null)
            navigation.SelectFrame(_frameBefore, hidePrevious: false);
        base.Hide();
    }

    public void UIClick_MoreInfos()
    {
        // Measured on the click, from the width the label has by then. The gap is included because
        // the text starts that far down; without it the mask would cut off the end.
        _moreInfosUI._targetHeight = (0, GapAbove + _details.PreferredHeight(_details.Rect.Width));
        _moreInfosUI.SetDragCurveValue(1);
        _moreInfosButton.Interactable = false;
    }

    protected override void Prepare()
    {
        var navigation = NavigationService.Instance;
        // The page's own frame isn't remembered, because Hide removes it and couldn't go back to
        // it.
        if (navigation.CurrentFrame is { Name: not Frame and var frame })
            _frameBefore = frame;
        navigation.SelectFrame(Frame, hidePrevious: false);
        _moreInfosUI.SetDragCurveValue(0);
        _moreInfosButton.Interactable = true;
    }

    private SceneObject Build()
    {
        var more = Theme.Button("More", UIClick_MoreInfos).Localized("GDPR_MORE");
        _moreInfosButton = more.Get<Button>()!;
        var text = Theme.Text(_details, "Text").Localized("GDPR_MORE_TEXT");
        // The column around the details already adds SmallGap, so the whole distance to the
        // switches is GroupGap.
        text.AtEdge(Edge.Top, offset: new(0, -GapAbove));
        return Build(more, new SceneObject("Details") { Components = { new Mask(), new LayoutElement(), _moreInfosUI }, Children = { text } });
    }
}
