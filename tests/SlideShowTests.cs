/*
 * Drives AIOSlideShow with steps written as text and compares its pages and the page in view
 * afterwards. Pages makes one VantorUI per letter, each on a scene object with that letter as its
 * name, so the result can be read back as a string with the current page in capitals. A second
 * test draws pages at random and checks the number and the order of those that are left.
 */
using Corvelle.Engine;

namespace Corvelle.Tests;

public sealed class SlideShowTests : AppTest
{
    // Pages are named by letters. A capital letter is the page in view.
    [TestCase("Abc", "next next next previous", "aBc")]
    [TestCase("abC", "remove:2", "aB")]
    [TestCase("Abc", "remove:0", "Bc")]
    [TestCase("aBc", "remove:2", "aB")]
    [TestCase("aBc", "remove:0", "Bc")]
    [TestCase("A", "remove:0 next previous go:0", "")]
    [TestCase("Abc", "go:2 go:3 go:-1", "abC")]
    [TestCase("aBc", "reset", "Abc")]
    [TestCase("Abc", "add:0", "Nabc")]
    [TestCase("aBc", "add:9", "aBcn")]
    [TestCase("aBc", "set:xy", "xY")]
    [TestCase("aBc", "set:x", "X")]
    public void The_page_in_view_is_one_that_there_is(string start, string steps, string expected)
    {
        var show = new AIOSlideShow { _listItems = Pages(start.ToLowerInvariant()) };
        Show(new SceneObject("Show") { Components = { show } });
        // A start text needs a capital letter, or First throws.
        show.GoToIndex(start.IndexOf(start.First(char.IsUpper)));
        foreach (string step in steps.Split(' '))
        {
            // A step without a value gets "0". Steps past the ends don't wrap: "Abc" goes from 0
            // to 1 and 2, stays at 2, and previous gives 1, so "aBc".
            var (name, value) = step.Split(':') is [var first, var second] ? (first, second) : (step, "0");
            switch (name)
            {
                case "next": show.GoNext(); break;
                case "previous": show.GoPrevious(); break;
                case "reset": show.ResetIndex(); break;
                case "go": show.GoToIndex(int.Parse(value)); break;
                case "remove": show.RemoveItem(show._listItems[int.Parse(value)], destroyItem: true); break;
                case "add": show.AddItem(Pages("n")[0], int.Parse(value)); break;
                case "set": show.SetItems(Pages(value)); break;
            }
        }
        Assert.That(string.Concat(show._listItems.Select((page, i) => i == show.Index ? page.Owner.Name.ToUpperInvariant() : page.Owner.Name)),
            Is.EqualTo(expected));
    }

    [Test]
    public void Chance_leaves_as_many_pages_as_asked_for_in_their_order()
    {
        var show = new AIOSlideShow { _listItems = Pages("abcde") };
        Show(new SceneObject("Show") { Components = { show } });
        show.SetMaxItemsCountChosenRandomly(3);
        Assert.That(show._listItems, Has.Count.EqualTo(3));
        // The names were in alphabetical order at first, so ordered names show that the remaining
        // pages kept their order.
        Assert.That(show._listItems.Select(static page => page.Owner.Name), Is.Ordered);
    }

    private static List<VantorUI> Pages(string names) => [.. names.Select(static name =>
    {
        var page = new VantorUI();
        Show(new SceneObject($"{name}") { Components = { page } });
        return page;
    })];
}
