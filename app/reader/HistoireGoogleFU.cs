using Corvelle.Engine;

namespace Corvelle;

/// <summary>Plays a story. There is none outside the game scene.</summary>
internal sealed partial class HistoireGoogleFU : VantorComponent
{
    public static HistoireGoogleFU? Instance => Services.Find<HistoireGoogleFU>();

    /// <summary>What the server sent last.</summary>
    public Json Screen { get; private set; } = Json.None;

    /// <summary>The line on the screen is the first of its scene.</summary>
    public event Callback? OnNewSceneEvent;

    /// <summary>The screen comes from elsewhere than the last step: what is on the stage counts for nothing.</summary>
    public event Callback? OnReloadEvent;

    /// <summary>Shows the current screen anew.</summary>
    public void Reload() => OnReloadEvent?.Invoke();

    /// <summary>Goes on with the screen that the server sent.</summary>
    public void SetANewPhrase(Json answer)
    {
        Screen = answer;
        OnNewSceneEvent?.Invoke();
    }

    /// <summary>The step is over without a new line: the reader can try again.</summary>
    public void ClearLoading() { }
}
