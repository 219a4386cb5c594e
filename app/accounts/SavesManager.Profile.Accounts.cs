namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>The accounts that a save is linked to.</summary>
    internal sealed partial class Profile
    {
        private const string NoName = "??";

        /// <summary>True for the save that belongs to this device, with or without an account.</summary>
        public bool IsLocal() => Id == Instance._localSaveId;

        public bool IsCurrentActive() => Id == Instance._currentSaveId;

        public bool IsLinkedToApple() => GetAppleAccountInfos() != null;

        public bool IsLinkedToFacebook() => GetFBAccountInfos() != null;

        public bool IsLinked() => IsLinkedToApple() || IsLinkedToFacebook();

        /// <summary>True if any account of the network is signed in, even if it isn't linked to this save.</summary>
        public static bool IsAppleConnected() => AppleSignInManager.Instance.IsLogged();

        /// <inheritdoc cref="IsAppleConnected"/>
        public static bool IsFacebookConnected() => FBLinker.Instance.IsLogged();

        public bool IsLinkedAndConnected() => (IsLinkedToApple() && IsAppleConnected()) || (IsLinkedToFacebook() && IsFacebookConnected());

        public NetworkAccountInfos? GetAppleAccountInfos() => Instance._appleSaveIdsAndInfos.Find(Id);

        public NetworkAccountInfos? GetFBAccountInfos() => Instance._fbSaveIdsAndInfos.Find(Id);

        /// <summary>Null if the save isn't linked to this network.</summary>
        public string? GetAppleUserName(bool getDefaultIfNotFound) => NameOf(GetAppleAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetFacebookUserName(bool getDefaultIfNotFound) => NameOf(GetFBAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetAppleUserEmail(bool getDefaultIfNotFound) => EmailOf(GetAppleAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetFacebookUserEmail(bool getDefaultIfNotFound) => EmailOf(GetFBAccountInfos(), getDefaultIfNotFound);

        public string GetNameInitials() => new[] { GetAppleUserName(false), GetFacebookUserName(false) }
            .FirstOrDefault(static name => !string.IsNullOrEmpty(name))?.ExtractInitialsFromName() ?? NoName;

        /// <summary>
        /// Adds the tokens of the linked accounts to a request, which prove who owns the save.
        /// Without a linked account it adds "linked=0", so that the server doesn't apply the request to a save that has one.
        /// </summary>
        public void AddOwner(RequestForm form)
        {
            static bool IsHere(INetworkAccountManager linker, NetworkAccountInfos? owner) => owner != null && owner.id == linker.GetUserId();
            if (IsLinked())
                GetWWWCrypt.AddNetwork(form, IsHere(FBLinker.Instance, GetFBAccountInfos()), IsHere(AppleSignInManager.Instance, GetAppleAccountInfos()));
            else
                form["linked"] = "0";
        }

        /// <summary>Takes the save off this device.</summary>
        public void DestroyLocally() => Instance.DestroyProfileLocally(this);

        /// <summary>Deletes the save from the server as well.</summary>
        public void DestroyServerSide() => Instance.DestroyProfileServerSide(this);

        public override string ToString() =>
            $"""
            Id : {Id}
            first : {GetFirstFirstname(App)} {GetFirstLastname(App)}
            Apple : {IsLinkedToApple()} {GetAppleUserName(true)} {GetAppleUserEmail(true)}
            FB : {IsLinkedToFacebook()} {GetFacebookUserName(true)} {GetFacebookUserEmail(true)}
            Local : {IsLocal()}
            Active : {IsCurrentActive()}

            """;

        private static string? NameOf(NetworkAccountInfos? account, bool withDefault) => TextOf(account, account?.name, withDefault, "UNKNOWN_NAME");

        private static string? EmailOf(NetworkAccountInfos? account, bool withDefault) => TextOf(account, account?.email, withDefault, "UNKNOWN_EMAIL");

        private static string? TextOf(NetworkAccountInfos? account, string? text, bool withDefault, string defaultKey) =>
            account != null && withDefault && string.IsNullOrEmpty(text) ? i18n.Translate(defaultKey) : text;
    }
}
