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

    private IReadOnlyList<ZenkFriend> _players = [];

    /// <summary>If true and there is no party, the local player stands there alone.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            Show(_players);
        }
    }

    /// <param name="players">The owner first. Those for whom there is no soldier are not shown.</param>
    public void Show(IReadOnlyList<ZenkFriend> players)
    {
        _players = players;
        var isAlone = IsOpen && players.Count == 0;
        for (int i = 0; i < _soldiers.Length; i++)
        {
            if (i < players.Count || isAlone)
                _soldiers[i].IsOwn = isAlone || players[i].IsLocal();
            _soldiers[i].SceneObject.SetActive(i < players.Count || isAlone && i == 0);
        }
    }
}
