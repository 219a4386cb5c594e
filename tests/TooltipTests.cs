/*
 * Checks what a tooltip does to the object it points at: the target gets a highlighted canvas and
 * loses its hit testing, and hiding the tooltip or moving it to another target undoes this.
 * ShowTargets builds a scene with two bare targets and the tooltip, which the cases reach through
 * UI_Tooltip.Instance. A new fixture instance for each case keeps a canvas added to _first out of
 * the next one.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

/// <summary>The tooltip. While it is shown, the object that it explains is drawn in front of the dimmed page.</summary>
[FixtureLifeCycle(LifeCycle.InstancePerTestCase)]
public sealed class TooltipTests : AppTest
{
    private readonly SceneObject _first = new("First"), _second = new("Second");

    [SetUp]
    public void ShowTargets() =>
        Show(new SceneObject("Root") { Components = { new Canvas(), new HitTester() }, Children = { _first, _second, UI_Tooltip.Template() } });

    [TestCase(false, 0, true)]
    [TestCase(true, 7, false)]
    public void A_target_gets_its_own_place_back(bool overrides, int order, bool enabled)
    {
        var canvas = new Canvas { OverridesOrder = overrides, Order = order, Enabled = enabled };
        _first.Components.Add(canvas);
        UI_Tooltip.Instance!.Show(new(_first, "OK"));
        // Showing it again while it is up must not take the highlighted values for the target's
        // own, or Hide would leave the order at ZOrder.Highlighted instead of, say, 7.
        UI_Tooltip.Instance.Show();
        Assert.That((canvas.OverridesOrder, canvas.Order, canvas.Enabled, _first.Get<HitTester>()!.Enabled),
            Is.EqualTo((true, ZOrder.Highlighted, true, false)));
        UI_Tooltip.Instance.Hide();
        Assert.That((canvas.OverridesOrder, canvas.Order, canvas.Enabled), Is.EqualTo((overrides, order, enabled)));
    }

    [Test]
    public void A_new_target_lets_the_old_one_go()
    {
        UI_Tooltip.Instance!.Show(new(_first, "OK"));
        UI_Tooltip.Instance.Show(new(_second, "OK"));
        // _first had no canvas of its own, so the one it still has must no longer override the
        // order.
        Assert.That((_first.Get<Canvas>()!.OverridesOrder, _first.Get<HitTester>()!.Enabled, _second.Get<Canvas>()!.Order),
            Is.EqualTo((false, true, ZOrder.Highlighted)));
    }

    [TestCase(Key.Enter)]
    [TestCase(Key.Space)]
    [TestCase(Key.Tab)]
    public void The_key_that_closes_it_does_nothing_else(Key key)
    {
        int taps = 0;
        Host.Tell(new InputEvent.KeyPressed(Key.Enter));     // the key that opened the tooltip
        Host.Advance();
        // The page behind counts taps, so a closing key that also reached it would make taps 1.
        Show(new SceneObject("Page")
        {
            Components = { new Canvas { Order = -1, OverridesOrder = true }, new HitTester(), new HitArea(), new TapArea(() => taps++) },
        }.Filling());
        UI_Tooltip.Instance!.Show(new(_first, "OK"));
        Host.AdvanceSeconds(1);
        Host.Tell(new InputEvent.KeyPressed(key));
        Host.Advance();
        Assert.That((UI_Tooltip.Instance.IsShown, taps), Is.EqualTo((false, 0)));
    }

    /// <summary>A card is drawn as a single image, which the tooltip dims. The object that it explains has to stay bright all the same.</summary>
    [Test]
    public void What_it_points_at_stays_bright_also_on_a_card()
    {
        var target = new SceneObject("Target") { Components = { new Picture() } };
        var card = new SceneObject("Card") { Components = { new Baked() }, Children = { target.At(40, 40, 40, 40) } };
        Show(new SceneObject("Page")
        {
            Components = { new Canvas(), new HitTester() },
            Children = { card.At(300, 200, 200, 200), UI_InterfaceBackground.Template() },
        });
        UI_Tooltip.Instance!.Show(new(target, "OK"));
        Host.AdvanceSeconds(1);
        using var picture = Host.Picture();
        var middle = target.Rect.WorldCenter;
        // World Y grows upwards but pixel rows are counted from the top, hence the subtraction.
        // Green ends at 255, so a value above 240 rules out a dimmed target.
        Assert.That(picture.PeekPixels().GetPixelColor((int)middle.X, (int)(Host.ScreenSize.Y - middle.Y)).Green, Is.GreaterThan(240));
    }
}
