namespace Corvelle;

/// <summary>What became of a claim.</summary>
/// <param name="Reward">Empty when there was none.</param>
internal readonly record struct DailyLoginClaimServerResponse(bool IsValidated, Reward Reward)
{
    public static DailyLoginClaimServerResponse Empty => new(false, new Reward());

    public override string ToString() => $"isValidated: {IsValidated} reward: {Reward}";
}
