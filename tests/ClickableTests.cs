/*
 * Taps a button on a page and records when its event runs, and checks how a progress bar shows its
 * value. Build makes a new button and page before each test and empties the shared list of events,
 * so tests don't see each other's clicks.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class ClickableTests : AppTest
{
    private readonly List<string> _events = [];
    private AiOClickableObject _button = null!;
    private SceneObject _page = null!;

    [SetUp]
    public void Build()
    {
        _events.Clear();
        // With a clip of 0.4 seconds the event is due after 0.3. The first test therefore looks at
        // 0.25 and at 0.35 seconds.
        _button = new() { _onClickEvent = () => _events.Add("buy"), _onClickAnimation = new("click", 0.4f) };
        var item = AiOClickableObject.Build("Button", _button, 0).At(100, 100, 300, 100);
        _button._onClickHoveredAnimation = null;
        _page = new SceneObject("Page") { Children = { item } }.Filling();
        Show(AppScenes.Root("UI", null, _page));
        Host.Advance(2);
    }

    [Test]
    public void What_a_click_does_comes_after_three_quarters_of_its_clip()
    {
        Host.Tap(_button.Rect.WorldCenter);
        Host.AdvanceSeconds(0.25);
        Assert.That(_events, Is.Empty);
        Host.AdvanceSeconds(0.1);
        Assert.That(_events, Is.EqualTo(new[] { "buy" }));
    }

    [Test]
    public void A_click_that_was_cut_off_never_acts_later()
    {
        Host.Tap(_button.Rect.WorldCenter);
        // Still before the event is due at 0.3 seconds. Neither showing the page again nor
        // switching the button off and on may revive this click.
        Host.AdvanceSeconds(0.1);
        _page.Active = false;
        Host.Advance();
        _page.Active = true;
        _button.SetInteractable(false);
        _button.SetInteractable(true);
        Host.AdvanceSeconds(1);
        _button._onClickEventInstant = () => _page.Active = false;
        Host.Tap(_button.Rect.WorldCenter);
        _page.Active = true;
        _button._onClickEventInstant = null;
        Host.AdvanceSeconds(1);
        Assert.That(_events, Is.Empty, "a click is dropped if its button is hidden before the event, also by the button's own instant event");
        // A last tap shows that the dropped clicks haven't blocked the button.
        Host.Tap(_button.Rect.WorldCenter);
        Host.AdvanceSeconds(1);
        Assert.That(_events, Is.EqualTo(new[] { "buy" }));
    }

    /// <summary>
    /// A small value is raised to a tenth so that it can be seen, zero hides the bar, and 1.7 is
    /// cut to 1.
    /// </summary>
    [TestCase(0.05f, 0.1f, true)]
    [TestCase(0, 0, false)]
    [TestCase(1.7f, 1, true)]
    public void A_bar_shows_that_something_has_begun(float value, float filled, bool isSeen)
    {
        var bar = AIOProgressBar.Template();
        _page.Children.Add(bar);
        bar.Get<AIOProgressBar>()!.SetProgress(value);
        Assert.That((bar.Children[0].Rect.AnchorMax.X, bar.Children[0].Get<ProgressBar>()!.Enabled), Is.EqualTo((filled, isSeen)));
    }
}
