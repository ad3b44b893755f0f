using Korvanth.Vashmere.Main.Play;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>Shows the members of the party as characters on the menu's terrace, above their places on the page.</summary>
public sealed class PartyStage : Component
{
    /// <summary>Where the local player stands alone: on the platform.</summary>
    [Field]
    private Vector3 _alone;

    /// <summary>The first one is the owner's.</summary>
    [Field]
    private MenuSoldier[] _soldiers = [];

    private Vector3 _together;
    private IReadOnlyList<ZenkFriend> _players = [];
    private IReadOnlyList<CanvasRect> _places = [];

    /// <summary>If true and there is no party, the local player stands there alone.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            Show(_players, _places);
        }
    }

    protected override void OnCreated() => _together = _soldiers[0].Transform.LocalPosition;

    /// <param name="players">The owner first. Those for whom there is no soldier are not shown.</param>
    /// <param name="places">The players' places on the page, in the same order.</param>
    public void Show(IReadOnlyList<ZenkFriend> players, IReadOnlyList<CanvasRect> places)
    {
        (_players, _places) = (players, places);
        var isAlone = IsOpen && players.Count == 0;
        for (int i = 0; i < _soldiers.Length; i++)
        {
            if (i < players.Count || isAlone)
                _soldiers[i].IsOwn = isAlone || players[i].IsLocal();
            _soldiers[i].SceneObject.SetActive(i < players.Count || isAlone && i == 0);
        }
        _soldiers[0].Transform.LocalPosition = isAlone ? _alone : _together;
    }

    // The places move with the window.
    protected override void OnLateFrame()
    {
        var camera = Camera.Main;
        if (camera == null)
            return;
        for (int i = 0; i < Math.Min(_players.Count, _soldiers.Length); i++)
        {
            var soldier = _soldiers[i].Transform;
            var seen = camera.WorldToScreen(soldier.Position) with { X = _places[i].Position.X };
            soldier.Position = soldier.Position with { X = camera.ScreenToWorld(seen).X };
        }
    }
}
