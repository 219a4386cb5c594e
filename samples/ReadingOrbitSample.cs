/*
 * Replaces the book and the steps of ReadingSample and inherits its scene and its way of showing
 * rows. The base Build reads Book, so the other universe is in place before Play starts.
 */
using Corvelle.Engine;

namespace Corvelle.Samples;

/// <summary>The reading screen in the colours of another universe.</summary>
internal sealed class ReadingOrbitSample : ReadingSample
{
    /// <summary>
    /// Members of a JSON row without the braces; each row below adds its own around them.
    /// </summary>
    private const string Alone = "\"bg1img\":\"vesper\",\"pnj1img\":\"juno_calm\",\"pnj1x\":0";

    protected override (string Universe, string Story) Book => ("farorbit", "vesper");

    public override async Coroutine Play()
    {
        await Show("told", $$"""{ {{Alone}},"text":"Eleven days without a voice on the radio. This morning, the plants had been watered."}""");
        await Show("said", $$"""{ {{Alone}},"pnj":"Юнона","pnjspeaking":"1","text":"Кто-то полил цветы. И этот кто-то — не я. Проверь ещё раз журнал шлюза: одиннадцать дней ни одной записи."}""");
        await Show("choice", $$"""{ {{Alone}},"type":"choix","text":"Répondre à la voix qui connaît ton prénom"}""",
            $$"""{ {{Alone}},"phrase":2,"type":"choix","text":"Éteindre la radio"}""");
    }
}
