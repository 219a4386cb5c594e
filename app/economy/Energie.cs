using Corvelle.Engine;

namespace Corvelle;

/// <summary>The reader's energy. There is none in a scene that doesn't show it.</summary>
internal sealed class Energie : VantorComponent
{
    public static Energie? _instance => Services.Find<Energie>();

    /// <summary>What is left of today's.</summary>
    public int GameEnergy { get; private set; }

    public int MaxEnergy { get; private set; }

    public void CallbackMaxEnergy(Json answer) => MaxEnergy = answer["max_nrj"].Int ?? MaxEnergy;

    protected override void OnCreate() => Services.Set(this);

    protected override void OnDestroy() => Services.Remove(this);
}
