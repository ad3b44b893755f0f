using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>Shows the members of the party as characters on the menu's terrace, above their places on the page.</summary>
public sealed class PartyStage : Component
{
    /// <summary>The first one is the owner's.</summary>
    [Field]
    private MenuSoldier[] _soldiers = [];

    /// <summary>Shows only the local player, who has no party.</summary>
    public void ShowAlone()
    {
        Show([]);
        _soldiers[0].IsOwn = true;
        _soldiers[0].SceneObject.SetActive(true);
    }

    /// <param name="players">The owner first. Those for whom there is no soldier are not shown.</param>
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
