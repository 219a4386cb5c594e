namespace Corvelle;

internal sealed partial class SavesManager
{
    /// <summary>Whose save it is.</summary>
    internal sealed partial class Profile
    {
        private const string NoName = "??";

        /// <summary>This device was given it, without any account.</summary>
        public bool IsLocal() => Id == Instance._localSaveId;

        public bool IsCurrentActive() => Id == Instance._currentSaveId;

        public bool IsLinkedToApple() => GetAppleAccountInfos() != null;

        public bool IsLinkedToFacebook() => GetFBAccountInfos() != null;

        public bool IsLinked() => IsLinkedToApple() || IsLinkedToFacebook();

        /// <summary>Somebody is signed in there, whoever's save this is.</summary>
        public static bool IsAppleConnected() => AppleSignInManager.Instance.IsLogged();

        /// <inheritdoc cref="IsAppleConnected"/>
        public static bool IsFacebookConnected() => FBLinker.Instance.IsLogged();

        public bool IsLinkedAndConnected() => (IsLinkedToApple() && IsAppleConnected()) || (IsLinkedToFacebook() && IsFacebookConnected());

        public NetworkAccountInfos? GetAppleAccountInfos() => Instance._appleSaveIdsAndInfos.Find(Id);

        public NetworkAccountInfos? GetFBAccountInfos() => Instance._fbSaveIdsAndInfos.Find(Id);

        /// <summary>None when the save isn't linked there.</summary>
        public string? GetAppleUserName(bool getDefaultIfNotFound) => NameOf(GetAppleAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetFacebookUserName(bool getDefaultIfNotFound) => NameOf(GetFBAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetAppleUserEmail(bool getDefaultIfNotFound) => EmailOf(GetAppleAccountInfos(), getDefaultIfNotFound);

        /// <inheritdoc cref="GetAppleUserName"/>
        public string? GetFacebookUserEmail(bool getDefaultIfNotFound) => EmailOf(GetFBAccountInfos(), getDefaultIfNotFound);

        public string GetNameInitials() => new[] { GetAppleUserName(false), GetFacebookUserName(false) }
            .FirstOrDefault(static name => !string.IsNullOrEmpty(name))?.ExtractInitialsFromName() ?? NoName;

        /// <summary>Proves in a request whose save it is. Who knows of no account says so: she means no save that has one.</summary>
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

        /// <summary>Deletes it for good.</summary>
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
