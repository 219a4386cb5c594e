/*
 * Looks for the expansion file on the first frame and again after a fetch, and keeps the result in
 * expPath and mainPath. OnFrame derives the text and the button's visibility from these two, so
 * they are the only state to update.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>Shows whether the app's expansion file exists, and fetches it.</summary>
internal sealed class MyOBB : VantorComponent
{
    internal string? expPath;
    internal string? mainPath;
    internal bool downloadStarted;

    private readonly Label _state = new() { Style = Theme.Note };
    /// <summary>
    /// Template sets it after the constructor, because the button's action needs the finished
    /// instance.
    /// </summary>
    private SceneObject _button = null!;

    public ExpansionFiles Files { get; } = new();

    public static SceneObject Template()
    {
        var check = new MyOBB();
        check._button = Theme.Button("Fetch OBBs", check.Fetch).At(10, 100, 300, Theme.ButtonHeight);
        return new SceneObject(nameof(MyOBB)) { Components = { check }, Children = { Theme.Text(check._state).At(10, 10, 900, 40), check._button } };
    }

    /// <summary>Reads the expansion file once, as soon as it exists.</summary>
    public async Coroutine WaitAndDisplayPlayBtn()
    {
        // Waits without a time limit, until FindFiles has set mainPath.
        await Wait.Until(() => mainPath != null);
        MainThread.Run(() => File.ReadAllBytes(mainPath!), static _ => { },
            static failure => Log.Error($"wwww error {failure.Message}"));
    }

    protected override void OnFirstFrame() => FindFiles();

    protected override void OnFrame()
    {
        // Cuts off the folder, which FindMain's result begins with: for the folder "/d/exp",
        // "/d/exp/main.1.x.obb" is shown as ".../main.1.x.obb".
        _state.Text = !Files.IsAndroid ? "The downloader works on Android devices only"
            : expPath == null ? "External storage is not available!"
            : $"Main = ...{mainPath?[expPath.Length..] ?? " NOT AVAILABLE"}";
        _button.Active = Files.IsAndroid && expPath != null && mainPath == null;
    }

    private void Fetch()
    {
        downloadStarted = true;
        Files.Fetch();
        FindFiles();
    }

    private void FindFiles()
    {
        expPath = Files.Folder;
        mainPath = expPath == null ? null : ExpansionFiles.FindMain(expPath);
    }
}
