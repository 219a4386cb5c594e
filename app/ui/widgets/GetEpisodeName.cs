using Corvelle.Engine;

namespace Corvelle;

/// <summary>Writes the app's name into the label beside it.</summary>
internal sealed class GetEpisodeName : Component
{
    protected override void OnFirstFrame() =>
        Owner.Get<Label>()?.Text = ConfigSettings.Settings.appDisplayName + (ConfigSettings.Settings.testBuild ? " | TEST" : "");
}
