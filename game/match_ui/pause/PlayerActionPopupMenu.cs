/*
 * Builds the menu items once and reuses them for whichever player is clicked. Show stores that
 * player and leaves visible only the items whose action is available for him; selecting one runs
 * its action on the stored player.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>The menu of a player who was clicked, with the actions that are possible now.</summary>
public sealed class PlayerActionPopupMenu : PopupMenu
{
    /// <summary>In the order of the menu.</summary>
    [Field]
    private PlayerActionId[] _ids = [];

    private readonly Dictionary<PopupMenuItem, IPlayerAction> _actions = [];
    private PhotonPlayer _player = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var id in _ids)
        {
            // An id without an action gets no item, so the items added here all have an entry in
            // _actions.
            if (PlayerActions.GetAction(id) is not { } action)
                continue;
            var item = new PopupMenuItem { Text = action.LocalizedText };
            AddItem(item);
            _actions[item] = action;
        }
        // Reads _player at the time of selection, so one handler serves every player.
        ItemSelected = item => PlayerActions.Run(_actions[item].Id, _player);
    }

    /// <summary>Not shown for the local player.</summary>
    public void Show(PhotonPlayer player, float x, float y, bool preferRight)
    {
        ArgumentNullException.ThrowIfNull(player);
        if (player.IsLocal)
            return;
        Show(x, y, preferRight);
        _player = player;
        var isAnyAvailable = false;
        foreach (var item in Items)
        {
            var isAvailable = _actions[item].IsAvailable(player);
            SetItemVisible(item, isAvailable);
            isAnyAvailable |= isAvailable;
        }
        ApplyChanges();
        // The menu was already opened above, so it is closed again if no action is left.
        if (!isAnyAvailable)
            Hide();
    }
}
