/*
 * Checks the signed exchange between the app and its game server: checksums, loading the settings,
 * the alerts when that fails, and pinned certificates. Tests of checksums and settings call the
 * code directly, while the others show a ConfigSettings component or restart the app and wait
 * until IsInit tells that the settings have come. Both sides must share CryptoKey, which a server
 * takes from its data folder.
 */
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Corvelle.Engine;
using Corvelle.Server;

namespace Corvelle.Tests;

/// <summary>The requests of the app and the responses of its game server.</summary>
public sealed class RequestTests : EngineTest
{
    /// <summary>
    /// Starts the app with a given address, so that it doesn't bring up a server of its own. Tests
    /// that need one call Restart and start the app again without Host.
    /// </summary>
    [SetUp]
    public void Sign()
    {
        App.Start(new Options { DataFolder = Folder, Host = "http://127.0.0.1:9/" });
        MyPrefs.SetString(VantorPrefs.PLAYER_LANGUAGE, "EN");
    }

    [TestCase("version=1.3.292|platform=android", "70458a2b7018ea025086c6b748d9bf86")]
    [TestCase("version=1.3.292|timezone=-3|resolution=540x960|platform=android|os=Linux é|new_list=1|lg=FR|id=p-1|empty=|deviceId=d0|device=PC & co|bk=12",
        "4343d64a92c2bde9661f0859d054c729")]
    public void A_form_is_signed_in_ordinal_order(string fields, string expected)
    {
        // The expected checksums hold for this key only. The fields are added in descending order
        // of their names, so a checksum over the order of adding would differ. Values include an
        // empty one, a space, an ampersand and a letter outside ASCII.
        ConfigSettings.Settings.CryptoKey = "demo-key-0123456789-ABCDEFGHIJ";
        var form = new RequestForm();
        foreach (string[] field in fields.Split('|').Select(field => field.Split('=')))
            form.Add(field[0], field[1]);
        Assert.That(GetWWWCrypt.GetCheckSum(form!), Is.EqualTo(expected));
    }

    [Test]
    public void An_answer_is_signed_in_the_order_it_came()
    {
        ConfigSettings.Settings.CryptoKey = "demo-key-0123456789-ABCDEFGHIJ";
        // The checksum depends on how each kind of value is written out: a fraction, 12.0, a
        // number beyond 32 bits, escaped characters, null, a list and a nested object.
        var answer = Json.Parse("""{"ok":true,"rate":0.5,"count":12.0,"ticks":638400000000000000,"name":"Zo\u00e9 & \"Bo\"","none":null,"list":[1,2],"obj":{"chk":"x"},"checksum":"skipped"}""", "");
        Assert.That(GetWWWCrypt.GetCheckSum(answer), Is.EqualTo("2d1d399fe6c657dd910a41f676674672"));
    }

    [TestCase(false)]
    [TestCase(true)]
    public void The_server_completes_the_settings_and_tells_the_time(bool single)
    {
        Restart();
        App.Start(new Options { DataFolder = Folder, Single = single });
        // 0 stands for "no answer yet", because the time comes through a callback while WaitUntil
        // lets the app run.
        int time = 0;
        WaitUntil(() => ConfigSettings.Instance.IsInit);
        GetTimeStamp.GetServerTime(answer => time = answer);
        WaitUntil(() => time != 0);
        Assert.That((ConfigSettings.Settings.languages!.Length, time), Is.EqualTo((8, GetTimeStamp.GetLastServerTime())));
    }

    [Test]
    public void With_a_wrong_key_an_alert_comes_and_its_button_goes_on()
    {
        // A server with another data folder has another key, so its answers fail the check of the
        // checksum. The host must be set before the component is shown, since that sends the
        // request.
        using var other = GameServer.Start(new ServerOptions { DataFolder = Path.Join(Folder, "other") });
        ConfigSettings.Settings.host = other.Address;
        Show(UI_Alert.Template(), new SceneObject { Components = { new ConfigSettings() } });
        WaitUntil(() => UI_Alert.Instance!.IsShown);
        ExpectError("Checksum");
        Assert.That((UI_Alert.Instance!._mainTextLabel.Text, ConfigSettings.Instance.IsInit), Is.EqualTo(("Something went wrong. Please try again.", false)));

        // Frees the port for the right server, which has to listen at the address that the
        // settings already hold. The using statement disposes of this server once more at the end
        // of the test.
        other.Dispose();
        using var right = GameServer.Start(new ServerOptions { DataFolder = Folder, Port = new Uri(other.Address).Port });
        UI_Alert.Instance.Yes();
        WaitUntil(() => ConfigSettings.Instance.IsInit);
    }

    [Test]
    public void A_folder_that_cannot_be_written_is_named_and_then_the_server_starts_anew()
    {
        Restart();
        string data = Path.Join(Folder, "taken");
        File.WriteAllText(data, "a file where the folder should be");
        App.Start(new Options { DataFolder = data });
        Show(UI_Alert.Template(), new SceneObject { Components = { new ConfigSettings() } });
        WaitUntil(() => UI_Alert.Instance!.IsShown);
        Assert.That(UI_Alert.Instance!._mainTextLabel.Text, Does.EndWith(data));
        ExpectError("can't run");
        ExpectError("signing key can't be loaded");
        ExpectError("can't be written");
        // Now the folder can be made. No server is running yet, so the button has to start one
        // before the settings can be loaded.
        File.Delete(data);
        UI_Alert.Instance.Yes();
        WaitUntil(() => ConfigSettings.Instance.IsInit);
        ExpectError("WWW Error");
    }

    [Test]
    public void What_the_server_leaves_out_stays_or_goes_back()
    {
        var settings = ConfigSettings.Settings;
        string host = settings.host;
        const string Answer = """{"noFX":"True","legacyChars":1,"maintenanceStart":"12","lang":"en,,fr","host":"nowhere","noSaveTransfer":true}""";
        // Values are accepted as text or number: "True" switches useFX off and "12" becomes 12.
        // The empty language between the commas counts, which makes three, and "nowhere" isn't
        // taken as a host.
        settings.SetValues(Json.Parse(Answer, ""));
        Assert.That((settings.useFX, settings.useHighlightCharacters, settings.maintenanceStartTimeStamp, settings.languages!.Length, settings.host,
            settings.enableSaveTransfer),
            Is.EqualTo((false, true, 12, 3, host, false)));
        // This answer has nothing but a host, which gets a slash at its end. useFX and the
        // languages stay as they were, while the start of maintenance goes back to -1 and the
        // transfer of saves to true.
        settings.SetValues(new Json { ["host"] = "https://example.org/game" });
        Assert.That((settings.useFX, settings.maintenanceStartTimeStamp, settings.languages.Length, settings.host, settings.enableSaveTransfer,
            settings.tovric),
            Is.EqualTo((false, -1, 3, "https://example.org/game/", true, "tovric")));
    }

    [Test]
    public void Without_a_network_a_request_fails_at_once()
    {
        Network.Instance.IsOff = true;
        bool failed = false;
        // The callback must run before POST returns, as nothing advances the host between the two
        // checks.
        Assert.That(GetWWWCrypt.POST("main.php?action=ts", [], null, () => failed = true), Is.Null);
        Assert.That(failed);
    }

    [Test]
    public void A_pinned_certificate_needs_a_key_of_the_build()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=corvelle", key, HashAlgorithmName.SHA256);
        // A century from the Unix epoch keeps the result independent of today's date. The same
        // certificate is refused first and accepted once its public key is listed in hexadecimal.
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(100));
        Assert.That(CertificatePinningHandler.Instance.ValidateCertificate(certificate.RawData), Is.False);
        ExpectError("Certificate Validation failed");
        ConfigSettings.Settings.PUB_KEYS = [Convert.ToHexString(certificate.PublicKey.EncodedKeyValue.RawData)];
        Assert.That(CertificatePinningHandler.Instance.ValidateCertificate(certificate.RawData));
    }
}
