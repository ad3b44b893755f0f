using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>The context menu of another player in the match.</summary>
public sealed class PlayerActionPopupMenu : ActionPopupMenu<IPlayerAction>
{
    /// <summary>The actions in the order of the menu.</summary>
    [Field]
    private PlayerActionId[] _ids = [];

    private PhotonPlayer _player = null!;

    protected override void AddActions()
    {
        foreach (var id in _ids)
            if (PlayerActions.GetAction(id) is { } action)
                AddAction(action, action.LocalizedText);
    }

    /// <summary>Shows the menu. Does nothing for the local player.</summary>
    public void Show(PhotonPlayer player, float x, float y, bool preferRight)
    {
        ArgumentNullException.ThrowIfNull(player);
        if (player.IsLocal)
            return;
        _player = player;
        ShowAvailable(new(x, y), action => action.IsAvailable(player), preferRight);
    }

    protected override void Run(IPlayerAction action) => PlayerActions.Run(action.Id, _player);
}
