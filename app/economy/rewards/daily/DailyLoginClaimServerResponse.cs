namespace Corvelle;

/// <summary>The result of a claim.</summary>
/// <param name="Reward">Of undefined type if the claim failed.</param>
internal readonly record struct DailyLoginClaimServerResponse(bool IsValidated, Reward Reward)
{
    public static DailyLoginClaimServerResponse Empty => new(false, new Reward());

    public override string ToString() => $"isValidated: {IsValidated} reward: {Reward}";
}
