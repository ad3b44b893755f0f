/*
 * Takes the joined colours from the avatar and the name when the view is created, so OnCreated
 * must run before the first Bind recolours them.
 */
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The place of a spectator, who watches the party's matches.</summary>
public sealed class LobbySpectatorView : LobbyPlayerView
{
    private (Color Avatar, Color Name) _joinedColors;

    protected override (Color Avatar, Color Name) JoinedColors => _joinedColors;

    protected override void OnCreated() => _joinedColors = (Avatar.Color, NameText.Color);

    public new void Bind(ZenkFriend member, int badgeId, bool isJoined) => base.Bind(member, badgeId, isJoined);
}
