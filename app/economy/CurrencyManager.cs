/*
 * Stores one balance for each currency in memory and tells listeners when one changes.
 * SetCurrencyAmount is the only place that writes a balance and raises the event; server answers,
 * additions, removals and purchases all pass through it. A purchase is checked with HasCost and
 * then taken by SpendCost, which skips products of the store. DeserializeRewardsFromJSON stands
 * apart, as a static parser of rewards.
 */
using Corvelle.Engine;

namespace Corvelle;

internal delegate void OnCurrencyUpdateEvent(Currencies.CurrencyTypeEnum currency, int newAmount);

/// <summary>The reader's balance of each currency. The server's answers correct it.</summary>
internal sealed class CurrencyManager
{
    /// <summary>
    /// A currency without an entry counts as 0.
    /// </summary>
    private readonly Dictionary<Currencies.CurrencyTypeEnum, int> _currencyValues = [];

    public event OnCurrencyUpdateEvent? OnCurrencyUpdate;

    public static CurrencyManager Instance => Services.Get<CurrencyManager>();

    public int GetCurrencyAmount(Currencies.CurrencyTypeEnum type) => _currencyValues.GetValueOrDefault(type);

    public void SetCurrencyAmount(Currencies.CurrencyTypeEnum type, int newAmount)
    {
        // An unchanged amount raises no event, which includes setting 0 for a currency that has no
        // entry yet.
        if (GetCurrencyAmount(type) == newAmount)
            return;
        // Stored before the event, so that a listener that asks for the amount gets the new one.
        _currencyValues[type] = newAmount;
        OnCurrencyUpdate?.Invoke(type, newAmount);
    }

    /// <summary>Sets the balances that a server answer contains.</summary>
    public void SetRequestResultCurrencyValues(Json answer)
    {
        foreach (var (key, type) in Currencies.CurrencyKeys)
        {
            // A currency missing from the answer keeps its balance, while a value that is present
            // but can't be read as a whole number sets it to 0.
            if (answer[key].HasValue)
                SetCurrencyAmount(type, answer[key].Int ?? 0);
        }
    }

    /// <summary>Whether the balance is sufficient. Always true for store products, as the store takes their payment.</summary>
    public bool HasCost(Cost cost) => cost.IsIAPPurchase || GetCurrencyAmount(cost.CostCurrencyType) >= cost.CostAmount;

    public void AddCurrencyAmount(Currencies.CurrencyTypeEnum type, int amountToAdd) => SetCurrencyAmount(type, GetCurrencyAmount(type) + amountToAdd);

    /// <summary>
    /// Refuses amounts below 1 and amounts above the balance: with 30 held, removing 50 is logged
    /// and leaves 30, and removing 30 leaves 0.
    /// </summary>
    public void RemoveCurrencyAmount(Currencies.CurrencyTypeEnum type, int amountToRemove)
    {
        int held = GetCurrencyAmount(type);
        if (amountToRemove < 1)
            Log.Warning("RemoveCurrencyAmount:", $"Trying to remove an amount of {amountToRemove}");
        else if (held < amountToRemove)
            Log.Error("RemoveCurrencyAmount:", $"Trying to remove more ({amountToRemove}) {type} than available ({held})");
        else
            SetCurrencyAmount(type, held - amountToRemove);
    }

    /// <summary>Subtracts the price of a purchase from the balance. Does nothing for store products.</summary>
    public void SpendCost(Cost cost)
    {
        if (cost.IsIAPPurchase)
            return;
        if (HasCost(cost))
        {
            RemoveCurrencyAmount(cost.CostCurrencyType, cost.CostAmount);
            return;
        }
        Log.Error("SpendCost:", $"Can't spend cost because player doesn't have {cost.CostAmount} {cost.CostCurrencyType}; Currently has {GetCurrencyAmount(cost.CostCurrencyType)}");
    }

    /// <summary>Parses one reward or a list of rewards. Invalid ones are logged and skipped.</summary>
    public static List<Reward> DeserializeRewardsFromJSON(Json json)
    {
        var rewards = new List<Reward>();
        if (!json.HasValue)
        {
            Log.Error(nameof(DeserializeRewardsFromJSON), "Could not deserialize any reward from json. Json was null.");
            return rewards;
        }
        // A single reward is wrapped in a list, so both forms take the same path.
        foreach (var item in json.Kind == JsonKind.List ? json.Items : [json])
        {
            var reward = new Reward();
            if (reward.DeserializeFromJSONNode(item))
                rewards.Add(reward);
            else
                Log.Error(nameof(DeserializeRewardsFromJSON), $"Could not deserialize reward json. Json was: {item}");
        }
        if (rewards.Count == 0)
            Log.Error(nameof(DeserializeRewardsFromJSON), $"Could not deserialize any reward from json. Json was: {json}");
        return rewards;
    }
}
