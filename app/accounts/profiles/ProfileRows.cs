using Corvelle.Engine;

namespace Corvelle;

/// <summary>The list of saves on this device. When they change, the rows of the remaining saves are kept and updated.</summary>
/// <param name="parent">Parent of the rows.</param>
/// <param name="otherAccount">Part of the parent with the button for another account. The rows are inserted above it.</param>
internal sealed class ProfileRows(SceneObject parent, SceneObject otherAccount) : VantorComponent
{
    private const string NoSave = "no save";

    private readonly Template _itemTemplate = new(UI_ItemProfile.Template);
    private OrderedDictionary<string, UI_ItemProfile> _dictUIItems = [];

    /// <summary>Raised when the rows are up to date. The argument is the row of the current save.</summary>
    public event Action<UI_ItemProfile?>? Refreshed;

    /// <summary>The button to sign in with another account. A line above explains it, because the button for the first account has the same text.</summary>
    public static SceneObject OtherAccount() =>
        Theme.Column(nameof(OtherAccount), Theme.SmallGap,
            Theme.Text("", Theme.Note).Localized("PROFILE_OTHER"), ConnectFacebookButton.Template(isLinker: false)).Sized();

    public UI_ItemProfile? GetUIProfile(SavesManager.Profile profile) => _dictUIItems.GetValueOrDefault(profile.Id);

    public UI_ItemProfile CreateUIItem(SavesManager.Profile? profile)
    {
        var item = _itemTemplate.Make();
        item.Name = profile?.Id ?? NoSave;
        parent.Children.Insert(parent.Children.IndexOf(otherAccount), item);
        var row = item.Get<UI_ItemProfile>()!;
        row.Profile = profile;
        row.ManualUpdate();
        return row;
    }

    public void ClearUIList()
    {
        foreach (var row in _dictUIItems.Values)
            row.Destroy();
        _dictUIItems = [];
    }

    /// <summary>Several changes in one frame are shown together.</summary>
    public void OnProfilesChangeEventHandler(IReadOnlyDictionary<string, SavesManager.Profile> profilesList) =>
        StartRoutine(nameof(Refresh), Refresh(profilesList));

    protected override void OnCreate()
    {
        SavesManager.Instance.onProfilesChange += OnProfilesChangeEventHandler;
        WhenDestroyed(() => SavesManager.Instance.onProfilesChange -= OnProfilesChangeEventHandler);
    }

    private async Coroutine Refresh(IReadOnlyDictionary<string, SavesManager.Profile> profiles)
    {
        await Wait.EndOfFrame;
        if (profiles.Count == 0)
        {
            ClearUIList();
            _dictUIItems.Add(NoSave, CreateUIItem(null));
        }
        else
            Follow(profiles);
        var active = SavesManager.Instance.GetCurrentActiveProfile();
        otherAccount.Active = active != null && active.IsLinkedToFacebook() && SavesManager.Profile.IsFacebookConnected();
        Refreshed?.Invoke(active == null ? null : GetUIProfile(active));
    }

    private void Follow(IReadOnlyDictionary<string, SavesManager.Profile> profiles)
    {
        var kept = new OrderedDictionary<string, UI_ItemProfile>();
        var created = new OrderedDictionary<string, UI_ItemProfile>();
        foreach (var profile in profiles.Values)
        {
            if (GetUIProfile(profile) is { } row)
            {
                row.ManualUpdate();
                kept.Add(profile.Id, row);
            }
            else
                created.Add(profile.Id, CreateUIItem(profile));
        }
        foreach (var (id, row) in _dictUIItems)
        {
            if (kept.ContainsKey(id))
                continue;
            Log.Debug("Destroying item", row.Owner.Name);
            row.Destroy();
        }
        _dictUIItems = new(kept.Concat(created));
    }
}
