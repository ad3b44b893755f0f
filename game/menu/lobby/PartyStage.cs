using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The party stands on the menu's terrace, each above their place on the page.</summary>
public sealed class PartyStage : Component
{
    /// <summary>In the order of the places: the owner's first.</summary>
    [Field]
    private MenuSoldier[] _soldiers = [];

    /// <param name="players">As many as there is room for are seen.</param>
    public void Show(IReadOnlyList<ZenkFriend> players)
    {
        for (int i = 0; i < _soldiers.Length; i++)
        {
            if (i < players.Count)
                _soldiers[i].IsOwn = players[i].IsLocal();
            _soldiers[i].SceneObject.SetActive(i < players.Count);
        }
    }
}
