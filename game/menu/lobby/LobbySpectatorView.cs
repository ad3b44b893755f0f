/*
 * Takes the colours that the avatar and name have at creation as those of a joined spectator, and
 * opens the base class's Bind to callers.
 */
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The place of somebody who watches the party play.</summary>
public sealed class LobbySpectatorView : LobbyPlayerView
{
    private (Color Avatar, Color Name) _joinedColors;

    protected override (Color Avatar, Color Name) JoinedColors => _joinedColors;

    protected override void OnCreated() => _joinedColors = (Avatar.Color, NameText.Color);

    public new void Bind(ZenkFriend member, int badgeId, bool isJoined) => base.Bind(member, badgeId, isJoined);
}
