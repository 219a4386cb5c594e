/*
 * Checks which pool of energy pays for reading and how amounts from the server change the pools.
 * Two pools, daily and bonus, belong to the book, while the third is a static balance shared with
 * the CurrencyManager. Fill sets all three before each test, so that nothing remains from the one
 * before, and Pools puts them into one string for comparison.
 */
using Corvelle.Engine;
using static Corvelle.Currencies;
using static Corvelle.Energie;

namespace Corvelle.Tests;

/// <summary>The kinds of energy that pay for reading, and the amounts that the server sends.</summary>
public sealed class EnergyTests : AppTest
{
    private Energie _energy = null!;

    [SetUp]
    public void Fill()
    {
        _energy = new Energie();
        Show(new SceneObject { Components = { _energy } });
        Host.Advance();
        _energy.MaxEnergy = 20;
        // The order is shared, daily, bonus, unlike that of Pools, which gives "10 5 50" here.
        _energy.DisplayNRJ(50, 10, 5);
    }

    [TestCase("{'ok':'1','energie':'9'}", "9 5 50", "Daily", true)]
    [TestCase("{'ok':'1'}", "10 5 50", "Unknown", false)]
    [TestCase("{'energie':'9','energie_bonus':'5','nrj':'49'}", "9 5 49", "AiOBonus", true)]
    [TestCase("{'energie':'9','nrj':'49','free':'1'}", "9 5 49", "Free", true)]
    [TestCase("{'free':'2'}", "10 5 50", "Premium", false)]
    public void A_step_shows_what_has_paid(string answer, string left, string type, bool hasValues)
    {
        int changes = 0;
        _energy.OnEnergyValuesChangedEvent += () => changes++;
        Assert.That(_energy.ParseDecreaseResult(Json.Parse(answer.Replace('\'', '"'), "test")), Is.EqualTo(hasValues));
        // The pool that went down has paid. If daily and shared both fall, shared is named, and a
        // "free" entry outranks both. The event is raised once even when the answer holds no
        // amounts.
        Assert.That((Pools(), $"{_energy.SpendingType}", changes), Is.EqualTo((left, type, 1)));
    }

    [Test]
    public void A_pool_that_was_empty_has_not_paid()
    {
        _energy.DisplayNRJ(50, 0, 5);
        _energy.ParseDecreaseResult(new Json { ["energie"] = "5" });
        // Going from 0 to 5 is a gain, so no pool is named as the payer.
        Assert.That((_energy.GameEnergy, _energy.SpendingType), Is.EqualTo((5, EnergySpendingType.Unknown)));
    }

    [TestCase(3, 2, 1, "Daily")]
    [TestCase(0, 2, 1, "GameBonus")]
    [TestCase(0, 0, 1, "AiOBonus")]
    [TestCase(0, 0, 0, "Daily")]
    public void The_first_pool_that_holds_something_pays_next(int daily, int bonus, int shared, string expected)
    {
        _energy.DisplayNRJ(shared, daily, bonus);
        _energy.SetFreeReading(0);
        Assert.That($"{_energy.SpendingType}", Is.EqualTo(expected));
    }

    [Test]
    public void The_shared_energy_is_one_balance_whoever_changes_it()
    {
        var changes = new List<string>();
        CurrencyManager.Instance.OnCurrencyUpdate += (currency, amount) => changes.Add($"{currency} {amount}");
        _energy.OnEnergyValuesChangedEvent += () => changes.Add(Pools());
        CurrencyManager.Instance.SetRequestResultCurrencyValues(new Json { ["diam"] = "12", ["nrg"] = "40" });
        RewardsManager.ConsumeRewards(CurrencyManager.DeserializeRewardsFromJSON(Json.List(new Json { ["nrg"] = 10 }, new Json { ["diam"] = 3 })),
            applyAdsRewardMultiplier: true);
        // The multiplier doubles the rewards: 40 + 2 × 10 = 60 energy and 12 + 2 × 3 = 18
        // diamonds. Only energy changes the pools too. The order of the events is left open.
        Assert.That(changes, Is.EquivalentTo(new[] { "Energy 40", "10 5 40", "Diamond 12", "Energy 60", "10 5 60", "Diamond 18" }));
        Assert.That(CurrencyManager.Instance.GetCurrencyAmount(CurrencyTypeEnum.Energy), Is.EqualTo(60));
    }

    [TestCase(true, "0 0 50")]
    [TestCase(false, "10 5 50")]
    public void Another_book_has_energy_of_its_own_only_in_the_library(bool isMultiStory, string left)
    {
        ConfigSettings.Settings.aioBuild = isMultiStory;
        _energy.UpdateEnergyFromGame();
        // The shared 50 stays in both cases. Only the book's own pools are emptied, and only with
        // aioBuild on.
        Assert.That(Pools(), Is.EqualTo(left));
    }

    [Test]
    public void A_full_book_shows_the_maximum()
    {
        // A daily amount of -1 stands for a full pool and is shown as MaxEnergy, which Fill has
        // set to 20.
        _energy.DisplayNRJ(0, -1, 0);
        Assert.That(Pools(), Is.EqualTo("20 0 0"));
    }

    private string Pools() => $"{_energy.GameEnergy} {_energy.GameBonusEnergy} {AiOBonusEnergy}";
}
