/*
 * Tests the album of won pictures with real frames of the test host. Two tests play pointer events
 * on a small scene with the zoom screen and check whether that screen is shown. One builds a demo
 * from a drawn picture and inspects the pixels of its list version. The last restarts the app with
 * one game and opens the slide show against a server that accepts connections but sends no answer.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Corvelle.Engine;
using Corvelle.Samples;

namespace Corvelle.Tests;

/// <summary>Won pictures: their small versions for lists, the slide show, and the hidden gestures that show one in the whole window.</summary>
public sealed class AlbumTests : AppTest
{
    /// <param name="taps">The times of the taps in seconds.</param>
    [TestCase("0 0.5 1.4 1.5 1.6", true, TestName = "Two taps and then three open the picture")]
    [TestCase("0 0.3 0.6 1.4 1.5 1.6", false, TestName = "One tap too many restarts the rhythm")]
    [TestCase("0 3.5 4.6 4.7 4.8", false, TestName = "A tap without its second is forgotten after three seconds")]
    [TestCase("0 1.5 2.5 2.6 2.7", true, TestName = "A slow second tap still completes its group")]
    public void A_rhythm_opens_a_hidden_picture(string taps, bool opens)
    {
        // The rhythm is a group of two taps, then one of three. In "0 0.5 1.4 1.5 1.6" the longer
        // gap of 0.9 seconds parts the groups.
        var egg = new EasterEgg { sequence = [2, 3] };
        Show(new SceneObject { Components = { Dot(), new ClickToZoom(), egg } }, UI_ZoomImage.Template());
        double start = Host.Time;
        foreach (string tap in taps.Split(' '))
        {
            // Times count from the start, not from the previous tap, so a tap falls on the first
            // frame at or after its time.
            while (Host.Time - start < double.Parse(tap, CultureInfo.InvariantCulture))
                Host.Advance();
            egg.OnPointerDown(new PointerEvent { Position = default });
        }
        Host.AdvanceSeconds(2);
        Assert.That(UI_ZoomImage.Instance!.IsShown, Is.EqualTo(opens));
    }

    /// <summary>
    /// The limit lies between 0.3 and 0.5 seconds. The last case is quick enough, so the missing
    /// sprite alone keeps the screen closed.
    /// </summary>
    [TestCase(0.3, true, true)]
    [TestCase(0.5, true, false)]
    [TestCase(0.3, false, false, TestName = "A picture that isn't loaded yet doesn't open")]
    public void Two_taps_belong_together_when_they_are_quick(double gap, bool isThere, bool opens)
    {
        var picture = new ClickToZoom();
        Show(new SceneObject { Components = { isThere ? Dot() : new Picture(), picture } }, UI_ZoomImage.Template());
        picture.Click();
        Host.AdvanceSeconds(gap);
        picture.Click();
        Assert.That(UI_ZoomImage.Instance!.IsShown, Is.EqualTo(opens));
    }

    [Test]
    public void A_list_gets_the_middle_of_a_won_picture_without_its_lowest_quarter()
    {
        var demo = new SmallDemo(Folder);
        // The expected 400 × 614 is a cut 1000 wide and 1536 high, scaled by 0.4. Red spans 1008 ×
        // 1540, so it exceeds the cut by 4 at the left, right and bottom, and a shifted cut would
        // catch blue.
        demo.Put("saltlight/won/key.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" width="2048" height="2048"><path fill="#00f" d="M0,0h2048v2048h-2048z"/><path fill="#f00" d="M520,0h1008v1540h-1008z"/></svg>
            """);
        demo.Write();
        var small = Texture.Load(demo.Find("resources/gain_small/key"));
        var pixels = small.ReadPixels().Chunk(4).ToList();
        Assert.That(pixels.Where(static pixel => pixel[0] < 230 || pixel[2] > 25), Is.Empty);
        Assert.That((small.Width, small.Height), Is.EqualTo((400, 614)));
    }

    [Test]
    public void The_slide_show_opens_while_the_content_network_is_silent()
    {
        // Port 0 lets the system choose a free one. Nothing here accepts or answers, so a request
        // hangs instead of failing at once.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        RestartApp(single: true);
        ConfigSettings.Settings.contentHost = $"http://{silent.LocalEndpoint}/";
        Show(OneGame.Root(UI_AlbumSecretScenesDiaporama.Template(), AIOLoadingGame.Template()));
        Finish(OneGame.Fill());
        ContentManager.Instance.AddContentHandlers("""{"saltlight/assets/gain/saltkey-etc.pvr":{"hash":"a","type":"Texture"}}""", true);
        var scene = Progression.Instance.GetAllSecretScenes()!.First(static scene => scene.Name == "saltkey");
        scene.SetUnlockState(true, notify: false);
        UI_AlbumSecretScenesDiaporama.Instance!.Open(scene);
        Host.AdvanceSeconds(4);
        Assert.That((UI_AlbumSecretScenesDiaporama.Instance.IsShown, LoadingManager.Instance.IsLoading()), Is.EqualTo((true, false)));
    }

    private static Picture Dot() => new() { Sprite = new(Texture.Paint("dot", 2, 2, static _ => { })) };
}
