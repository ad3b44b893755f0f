using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Actions;

/// <summary>What the player can do with a clan, as far as it is possible now.</summary>
public sealed class ClanActionPopupMenu : PopupMenu
{
    /// <summary>In the order of the menu.</summary>
    [Field]
    private ClanActionType[] _ids = [];

    private readonly Dictionary<PopupMenuItem, IItemAction<ClanActionType, ZenkClan>> _actions = [];
    private ZenkClan _clan = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var action in _ids.Select(ClanActions.GetAction))
        {
            var item = new PopupMenuItem { Text = action.LocalizedText };
            AddItem(item);
            _actions[item] = action;
        }
        ItemSelected = item => _ = _actions[item].Execute(_clan);
    }

    public bool IsAnyAvailable(ZenkClan clan) => Array.Exists(_ids, id => ClanActions.GetAction(id).IsAvailable(clan));

    /// <param name="position">On the screen, in pixels.</param>
    public void Show(ZenkClan clan, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(clan);
        _clan = clan;
        SceneObject.SetActive(true);
        foreach (var (item, action) in _actions)
            SetItemVisible(item, action.IsAvailable(clan));
        Show(position.X, position.Y, preferRight: true);
        ApplyChanges();
        if (!IsAnyAvailable(clan))
            Hide();
    }
}
