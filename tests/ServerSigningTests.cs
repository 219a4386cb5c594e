/*
 * Compares the signatures that Signer makes with fixed digests, through one overload of Sign for
 * form fields and one for a JSON answer. Both use the same constant key, so changing it changes
 * each expected digest.
 */
using System.Text.Json.Nodes;
using Corvelle.Server;

namespace Corvelle.Tests;

public sealed class ServerSigningTests
{
    private readonly Signer _signer = new("demo-key-0123456789-ABCDEFGHIJ");

    [TestCase("version=1.3.292|platform=android", "70458a2b7018ea025086c6b748d9bf86")]
    [TestCase("version=1.3.292|timezone=-3|resolution=540x960|platform=android|os=Linux é|new_list=1|lg=FR|id=p-1|empty=|deviceId=d0|device=PC & co|bk=12|chk=old",
        "4343d64a92c2bde9661f0859d054c729")]
    public void A_form_is_signed_in_ordinal_order(string fields, string expected)
    {
        // A field is cut at its '=' and only the first two parts are kept, so a test value can't
        // hold '=' or '|'; "empty=" gives an empty value.
        var form = fields.Split('|').Select(field => field.Split('=')).Select(field => KeyValuePair.Create(field[0], field[1]));
        Assert.That(_signer.Sign(form), Is.EqualTo(expected));
    }

    [TestCase("""{"ok":true,"rate":0.5,"count":12.0,"ticks":638400000000000000,"name":"Zo\u00e9 & \"Bo\"","none":null,"list":[1,2],"obj":{"chk":"x"},"checksum":"skipped"}""",
        "2d1d399fe6c657dd910a41f676674672")]
    [TestCase("""{"ok":"1","nrj":12,"free":"0"}""", "c67ccf62e875b03c08a0a3235a381191")]
    [TestCase("""{"lang":"en,fr"}""", "7e55b76e953ff058bcc69f2592f0fa0c")]
    public void An_answer_is_signed_in_the_order_it_is_sent(string answer, string expected) =>
        Assert.That(_signer.Sign(JsonNode.Parse(answer)!.AsObject()), Is.EqualTo(expected));
}
