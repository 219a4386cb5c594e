using Corvelle.Engine;

namespace Corvelle;

/// <summary>What the reader has of each currency, as the server said last.</summary>
internal sealed class CurrencyManager
{
    private static readonly (string Key, Currencies.CurrencyTypeEnum Type)[] _keys =
        [("nrg", Currencies.CurrencyTypeEnum.Energy), ("diam", Currencies.CurrencyTypeEnum.Diamond)];

    private readonly Dictionary<Currencies.CurrencyTypeEnum, int> _currencyValues = [];

    public event Action<Currencies.CurrencyTypeEnum, int>? OnCurrencyUpdate;

    public static CurrencyManager Instance => Services.Get<CurrencyManager>();

    public int GetCurrencyAmount(Currencies.CurrencyTypeEnum type) => _currencyValues.GetValueOrDefault(type);

    public void SetCurrencyAmount(Currencies.CurrencyTypeEnum type, int newAmount)
    {
        if (GetCurrencyAmount(type) == newAmount)
            return;
        _currencyValues[type] = newAmount;
        OnCurrencyUpdate?.Invoke(type, newAmount);
    }

    /// <summary>Takes over the balances that an answer carries.</summary>
    public void SetRequestResultCurrencyValues(Json answer)
    {
        foreach (var (key, type) in _keys)
        {
            if (answer[key].HasValue)
                SetCurrencyAmount(type, answer[key].Int ?? 0);
        }
    }

    /// <summary>The reader can pay it. Whether the store's price can be paid, the store knows.</summary>
    public bool HasCost(Cost cost) => cost.IsIAPPurchase || GetCurrencyAmount(cost.costCurrencyType) >= cost.costAmount;
}
