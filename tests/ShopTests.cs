/*
 * Feeds small catalogues to the shop and checks which items are kept, what they cost and when they
 * are on offer. Begin puts a new TestStore behind IStore and initializes Bank for each test. Read
 * then sends a catalogue the way a change of the remote configuration would, and Item looks up
 * what ShopModel made of it. TestStore knows a product only after it was requested, and its
 * Failures counter lets a test have the next requests fail, to see that they are repeated.
 */
using System.Globalization;
using Corvelle.Engine;
using static Corvelle.Currencies;

namespace Corvelle.Tests;

/// <summary>The items on sale, their prices, and the time limits of offers.</summary>
public sealed class ShopTests : AppTest
{
    /// <summary>
    /// Catalogue puts these into each test catalogue. SecretScene is apart so that a test can leave
    /// it out and have the catalogue refused.
    /// </summary>
    private const string Defaults = """
        {"id":"default_shop_item_mini_series","diam":60,"rewards":[{"mini":0}]},{"id":"side_story","diam":20,"rewards":[{"side":0}]},
        {"id":"default_shop_item_side_stories_pack","diam":50,"rewards":[{"side_pack":null}]},{"id":"daily_login_bonus","diam":5,"rewards":[{"daily_login_bonus":null}]}
        """;

    private const string SecretScene = """{"id":"secret_scene","diam":10,"rewards":[{"secret":null}]}""";

    private TestStore _store = new();

    [SetUp]
    public void Begin()
    {
        _store = new();
        OpenBank();
    }

    private void OpenBank()
    {
        Services.Set<IStore>(_store);
        Bank.Instance.Init();
    }

    [Test]
    public void A_catalogue_that_lacks_what_the_app_sells_is_refused_whole()
    {
        Read(SecretScene, """{"id":"a","productInAppId":"p1","rewards":[{"nrg":5}]}""");
        Assert.That(ShopModel.Instance.DeserializeFromJSONNode(Catalogue("""{"id":"b","diam":1,"rewards":[{"nrg":5}]}"""), 1), Is.False);
        ExpectError("secret scene");
        Assert.That(ShopModel.Instance.ShopItems.ConvertAll(static item => item.Id), Has.Member("a").And.No.Member("b"));
    }

    /// <summary>
    /// With both prices, the app with many stories takes diamonds and the one with a single game
    /// takes money. The third case has a promotional product but no regular one, so no percentage
    /// is shown. In the last, 2.99 instead of 4.99 saves 2.00 / 4.99, which is 40%.
    /// </summary>
    [TestCase("'diam':50,'productInAppId':'p1'", true, "diam 50")]
    [TestCase("'diam':50,'productInAppId':'p1'", false, "p1 499")]
    [TestCase("'diam':50,'productInAppPromo':'p2'", true, "p2 299")]
    [TestCase("'productInAppId':'p1','productInAppPromo':'p2'", true, "p2 299 -40%")]
    public void A_price_is_one_of_the_store_or_of_a_currency(string price, bool isMultiStory, string expected)
    {
        ConfigSettings.Settings.aioBuild = isMultiStory;
        Read(SecretScene, $$"""{"id":"a",{{price.Replace('\'', '"')}},"rewards":[{"nrg":5}]}""");
        Host.Advance(3);
        var cost = Item("a").Cost;
        // The price is written in hundredths, 4.99 as 499, which keeps the decimal sign of the
        // culture out of the text.
        string read = !cost.IsIAPPurchase ? $"{GetCurrencyKeyFromType(cost.CostCurrencyType)} {cost.CostAmount}"
            : $"{cost.FullProductInAppId.Split('.')[^1]} {100 * cost.GetPriceWithoutCurrency(oldPrice: false):0}";
        Assert.That(cost is { IsPricePromotion: true } && cost.OldFullProductInAppId.EndsWith("p1", StringComparison.Ordinal)
            ? $"{read} -{cost.GetPricePromoPercentage()}%" : read, Is.EqualTo(expected));
    }

    /// <summary>
    /// Hours count from the registration on 1 January 2021: in the first case 72 hours lead to 4
    /// January, and 24 more to the 5th. In the third, 12:00 at +02:00 is 10:00 UTC, and the given
    /// end date counts instead of the duration. In the last, the duration goes past what DateTime
    /// can hold, so the end is its maximum, 31 December 9999.
    /// </summary>
    [TestCase("'startDateInHours':72,'durationInHours':24", "04 00", "05 00")]
    [TestCase("'startDateInHours':24,'startDateUTC':'2021-01-01T12:00:00Z','durationInHours':48", "01 12", "03 12")]
    [TestCase("'startDateUTC':'2021-01-02T12:00:00+02:00','durationInHours':24,'endDateUTC':'2021-01-05'", "02 10", "05 00")]
    [TestCase("'startDateInHours':0,'durationInHours':999999999", "01 00", "31 23")]
    public void An_offer_has_its_time(string dates, string start, string end)
    {
        Read(SecretScene, $$"""{"id":"a","diam":1,"rewards":[{"nrg":5}],{{dates.Replace('\'', '"')}}}""");
        var item = Item("a");
        item.SetRegistrationDate(new(2020, 1, 1));
        item.SetRegistrationDate(new(2021, 1, 1));           // another reader has signed in
        static string Write(DateTime? date) => date?.ToString("dd HH", CultureInfo.InvariantCulture) ?? "";
        Assert.That((Write(item.StartDate), Write(item.EndDate)), Is.EqualTo((start, end)));
    }

    [Test]
    public void An_offer_for_newcomers_opens_and_closes_by_itself_and_is_bought_once()
    {
        Read(SecretScene, """{"id":"a","diam":1,"rewards":[{"nrg":5}],"startDateInHours":1,"durationInHours":1,"maxPurchaseAmount":1,"isEarlyBird":true}""");
        long now = DateParser.UnixTimestampFromCurrentTime();
        var seen = new List<bool>();
        void Look() => seen.Add(Bank.IsStarterPackAvailable());
        Bank.Instance.OnConnect(new Json { ["reg"] = now });
        Look();
        // The offer begins 3600 seconds after registration and lasts 3600. Looks at 0, about 3601
        // and about 7202 seconds therefore find it closed, open and closed.
        foreach (int seconds in new[] { 3601, 3601 })
        {
            Host.Clock.Advance(seconds);
            Host.AdvanceSeconds(1.5);
            Look();
        }
        Assert.That(seen, Is.EqualTo(new[] { false, true, false }));
        // The amounts are JSON inside a text. "2" counts as 2; "x" isn't a number and an empty id
        // names no item, so both count as 0.
        Bank.Instance.OnConnect(new Json { ["bought_items"] = """{"a":"2","b":"x","":"3"}""" });
        Assert.That(new[] { "a", "b", "" }.Select(ShopItemsPurchased.Instance.GetPurchasedItemAmount), Is.EqualTo(new[] { 2u, 0u, 0u }));
    }

    [Test]
    public void A_store_that_does_not_open_is_asked_again()
    {
        // Begin has already opened the bank with success, so the app starts anew to see the first
        // opening fail.
        RestartApp();
        _store.Failures = 2;
        OpenBank();
        Host.AdvanceSeconds(2);
        ExpectError("closed");
        Assert.That(Item("nrg1").Cost.GetLocalizedPrice(oldPrice: false), Is.EqualTo("€1.00"));

        // The failure now hits the request for p2, which is new to a store that is already open.
        // Without another try, item a would never become available.
        _store.Failures = 1;
        Read(SecretScene, """{"id":"a","productInAppId":"p2","rewards":[{"nrg":5}]}""");
        ExpectError("p2");
        Host.AdvanceSeconds(2);
        ExpectError("closed");
        Assert.That(Item("a").IsAvailable, "the products of a new catalogue are requested from the store");
    }

    [TestCase(true, "nrg 60, diam 40")]
    [TestCase(false, "nrg 60")]
    public void The_app_with_one_game_sells_no_diamonds(bool isMultiStory, string expected)
    {
        ConfigSettings.Settings.aioBuild = isMultiStory;
        Read(SecretScene, """{"id":"a","productInAppId":"p1","rewards":[{"nrg":60},{"diam":40}]}""");
        Assert.That(string.Join(", ", Item("a").Rewards.Select(static reward => $"{GetCurrencyKeyFromType(reward.CurrencyType)} {reward.Amount}")),
            Is.EqualTo(expected));
    }

    [Test]
    public void An_offer_for_one_book_is_made_once()
    {
        Read(SecretScene);
        int count = ShopModel.Instance.ShopItems.Count;
        // The first call adds an item for book 42 and the second must return that same one, so the
        // count grows by one only.
        var (first, second) = (ShopModel.Instance.GetMiniseriesShopItemForId(42), ShopModel.Instance.GetMiniseriesShopItemForId(42));
        Assert.That((first, first!.FirstReward!.BookId, ShopModel.Instance.ShopItems.Count), Is.EqualTo((second, 42, count + 1)));
    }

    private static ShopItem Item(string id) => ShopModel.Instance.ShopItems.Find(item => item.Id == id)!;

    private static Json Catalogue(params string[] items) => Json.Parse($$"""{"id":"test","shopItems":[{{string.Join(',', [Defaults, .. items])}}]}""", "test");

    /// <summary>Loads a catalogue, as if the remote configuration had changed.</summary>
    private static void Read(params string[] items)
    {
        // The text must be in the cache before the bank is told of the change, since that call
        // passes only a name and a number, not the catalogue.
        FirebaseRemoteConfigHandler.Instance._cachedConfig["shop"] = $"{Catalogue(items)}";
        Bank.Instance.OnRemoteConfigUpdate(new(StringComparer.Ordinal) { ["shop"] = 1 });
    }

    /// <summary>A store that has every requested product. Its next requests fail as often as a test sets.</summary>
    private sealed class TestStore : IStore
    {
        private readonly Dictionary<string, decimal> _prices = new() { ["p1"] = 4.99m, ["p2"] = 2.99m };
        private readonly HashSet<string> _onSale = [];

        public int Failures { get; set; }

        public void Open(Bank bank, IEnumerable<string> products)
        {
            // The counter drops with each request, also below zero: set to 2, it lets two requests
            // fail and the third succeed, leaving -1.
            if (Failures-- > 0)
            {
                bank.OnInitializeFailed("closed");
                return;
            }
            _onSale.UnionWith(products);
            bank.OnInitialized();
        }

        public StoreProduct? Find(string id) =>
            _onSale.Contains(id) ? new(id, _prices.GetValueOrDefault(id.Split('.')[^1], 1), "EUR", "") : null;

        public void Fetch(IReadOnlyCollection<string> products, Action fetched, Action<string> failed)
        {
            if (Failures-- > 0)
            {
                failed("closed");
                return;
            }
            _onSale.UnionWith(products);
            fetched();
        }

        public void Buy(StoreProduct product) => throw new NotSupportedException();

        public void Complete(Payment payment) => throw new NotSupportedException();

        public bool Restore(Action<bool> done) => false;
    }
}
