/*
 * Offers a button for each of three party types and hands the choice to the callback given to
 * Open. A callback serves one choice: Select forgets it, runs it and then closes the popup.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>Lets the owner choose who can join the party.</summary>
public sealed class LobbyTypeSelectDialog : PopupController
{
    [Field]
    private Button _publicLobbyType = null!;

    [Field]
    private Button _friendsLobbyType = null!;

    [Field]
    private Button _privateLobbyType = null!;

    private Action<ZenkLobby.LobbyType>? _callback;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _publicLobbyType.Clicked += () => Select(ZenkLobby.LobbyType.Public);
        _friendsLobbyType.Clicked += () => Select(ZenkLobby.LobbyType.FriendsOnly);
        _privateLobbyType.Clicked += () => Select(ZenkLobby.LobbyType.Private);
    }

    public void Open(Action<ZenkLobby.LobbyType> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        _callback = callback;
        Open();
    }

    public void Select(ZenkLobby.LobbyType lobbyType)
    {
        // The field is emptied before the call, so another Select before the next Open finds null
        // and reports nothing.
        var callback = _callback;
        _callback = null;
        callback?.Invoke(lobbyType);
        Close();
    }
}
