/*
 * Answers one request from start to finish: it reads the form, compares its signature, runs the
 * action named in the query string and writes signed JSON. A fault text travels along the whole
 * path; null means that the action returned normally. Failures of reading, signature or action
 * become a refusal, which is signed and logged like any other response.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Corvelle.Server;

/// <summary>Handles the app's requests: checks the signature of the form, runs the action, and signs the response.</summary>
internal sealed class GameDoor(
    Signer signer, IReadOnlyDictionary<string, GameAction> actions, NextAnswers nextAnswers, RequestLog log, Action<string>? onFault)
{
    public async Task AnswerAsync(HttpContext context)
    {
        var started = Stopwatch.GetTimestamp();
        var action = context.Request.Query["action"].ToString();
        var (fields, fault) = await ReadAsync(context.Request);
        var answer = fault is null ? Answer(action, new Form(fields), out fault) : Refuse(fault);
        // Must run before signing, so that the signature covers the added members. After a fault
        // they keep waiting for the action's next response without one.
        if (fault is null)
            nextAnswers.AddTo(action, answer);
        answer.Remove(Signer.Member);
        answer[Signer.Member] = signer.Sign(answer);

        var text = answer.ToText();
        context.Response.ContentType = "application/json; charset=utf-8";
        log.Add(new RequestLine(action, fields, text, fault, Stopwatch.GetElapsedTime(started)));
        await context.Response.WriteAsync(text);
    }

    private async Task<(IReadOnlyDictionary<string, string> Fields, string? Fault)> ReadAsync(HttpRequest request)
    {
        var fields = new Dictionary<string, string>();
        try
        {
            if (!request.HasFormContentType)
                return (fields, "not a form");
            // A field sent twice becomes one value joined by a comma: a=1&a=2 gives "1,2".
            foreach (var (name, values) in await request.ReadFormAsync())
                fields[name] = values.ToString();
        }
        catch (Exception unreadable) when (unreadable is InvalidDataException or IOException)
        {
            return (fields, "unreadable form");
        }
        // The signature can't cover itself, so it is taken out before the comparison; actions and
        // the log don't receive it either.
        fields.Remove(Signer.Member, out var given);
        return (fields, given == signer.Sign(fields) ? null : "wrong chk");
    }

    private JsonObject Answer(string action, Form form, out string? fault)
    {
        fault = null;
        try
        {
            return actions.TryGetValue(action, out var answer) ? answer(form) : throw new RequestRefusedException("unknown action");
        }
        catch (RequestRefusedException refusal)
        {
            fault = refusal.Message;
            return Refuse(fault, refusal.Deleted);
        }
        catch (Exception bug)
        {
            // The app gets only this general text, while the exception's details go to onFault.
            fault = "the server failed";
            onFault?.Invoke($"{action}: {bug}");
        }
        return Refuse(fault);
    }

    private static JsonObject Refuse(string reason, string? deleted = null)
    {
        var answer = new JsonObject { ["ok"] = "0", ["error"] = reason };
        if (deleted is not null)
            answer["deleted"] = deleted;
        return answer;
    }
}
