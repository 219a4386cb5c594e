using System.Diagnostics.CodeAnalysis;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Reads and writes the preferences, which are kept between runs. <see cref="VantorPrefs"/> contains the keys.</summary>
internal static class MyPrefs
{
    public static bool HasKey(string key) => PreferenceStore.Instance.Has(key);

    public static int GetInt(string key, int otherwise = 0) => PreferenceStore.Instance.GetInt(key, otherwise);

    public static float GetFloat(string key, float otherwise = 0) => PreferenceStore.Instance.GetFloat(key, otherwise);

    [return: NotNullIfNotNull(nameof(otherwise))]
    public static string? GetString(string key, string? otherwise = "") =>
        PreferenceStore.Instance.Has(key) ? PreferenceStore.Instance.GetText(key, otherwise ?? "") : otherwise;

    public static void SetInt(string key, int value) => PreferenceStore.Instance.Set(key, value);

    public static void SetFloat(string key, float value) => PreferenceStore.Instance.Set(key, value);

    /// <summary>Null deletes the entry; the empty text is a value.</summary>
    public static void SetString(string key, string? value) => PreferenceStore.Instance.Set(key, value);

    public static void DeleteKey(string key) => PreferenceStore.Instance.Delete(key);
}
