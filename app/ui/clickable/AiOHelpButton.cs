/*
 * Builds a round button whose click opens an alert with a translated text, into which the given
 * tokens are put.
 */
using Corvelle.Engine;

namespace Corvelle;

/// <summary>A "?" button that opens an explanation of the item beside it.</summary>
internal sealed class AiOHelpButton : AiOClickableObject
{
    private const float Size = Theme.SmallHeight;

    internal string? _localizationKey;
    internal Token[] _tokenReplaceArray = [];

    public static SceneObject Template(string localizationKey, params Token[] tokens)
    {
        var button = new AiOHelpButton { _localizationKey = localizationKey, _tokenReplaceArray = tokens };
        // Set after construction, because an object initializer can't refer to a method of the
        // object it is creating.
        button._onClickEvent = button.OpenPopup;
        // A corner radius of half the side turns the square into a circle; the selection ring gets
        // the same radius.
        var ground = new SceneObject("Ground") { Components = { Theme.Background(Size / 2, Theme.Saltlight.Key) } }.Filling();
        ground.Children.Add(Theme.Text("?", Theme.ButtonWords).Filling());
        return Build("Help", button, Size / 2, ground).Sized(Size, Size);
    }

    public void OpenPopup()
    {
        // Without a key there is no text to show, so the click is only logged.
        if (string.IsNullOrEmpty(_localizationKey))
        {
            Log.Error("Localization Key is null or empty");
            return;
        }
        UI_Alert.StaticDisplay(null, Token.Translate(_localizationKey, _tokenReplaceArray));
    }
}
