/*
 * Shows the party's type as a text and an image, and forwards clicks to LobbyTypeHandler. A click
 * does not change the display by itself: SetLobbyType has to be called with the new type.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>Shows who can join the party, and lets its owner change that.</summary>
public sealed class LobbyTypeButton : View
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _lobbyTypeText = null!;

    [Field]
    private Image _lobbyTypeImage = null!;

    [Field]
    private Sprite _publicTypeSprite = null!;

    [Field]
    private Sprite _friendsTypeSprite = null!;

    [Field]
    private Sprite _privateTypeSprite = null!;

    public Action? LobbyTypeHandler { get; set; }
    public bool Clickable { get; set; } = true;

    protected override void OnCreated() =>
        _button.Clicked += () =>
        {
            // Both properties are read at the moment of the click, so they can be set or replaced
            // after the view was created.
            if (Clickable)
                LobbyTypeHandler?.Invoke();
        };

    public void SetLobbyType(ZenkLobby.LobbyType lobbyType)
    {
        // The text and the image are chosen together before either is assigned, so an unknown type
        // throws and leaves the display as it was.
        var (term, sprite) = lobbyType switch
        {
            ZenkLobby.LobbyType.Private => ("Lobby/PrivateLobbyType", _privateTypeSprite),
            ZenkLobby.LobbyType.FriendsOnly => ("Lobby/FriendsOnlyLobbyType", _friendsTypeSprite),
            ZenkLobby.LobbyType.Public => ("Lobby/PublicLobbyType", _publicTypeSprite),
            _ => throw new ArgumentOutOfRangeException(nameof(lobbyType), lobbyType, null),
        };
        (_lobbyTypeText.Term, _lobbyTypeImage.Sprite) = (term, sprite);
    }
}
