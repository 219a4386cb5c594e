namespace Corvelle;

/// <summary>A service whose start takes time.</summary>
internal interface IInitializable
{
    public bool IsInit { get; }

    public event Action<IInitializable> OnInitializedEvent;

    public void Init();
}
