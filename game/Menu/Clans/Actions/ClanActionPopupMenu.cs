using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Actions;

/// <summary>The context menu of a clan.</summary>
public sealed class ClanActionPopupMenu : ActionPopupMenu<IItemAction<ClanActionType, ZenkClan>>
{
    /// <summary>The actions, in the order of the menu.</summary>
    [Field]
    private ClanActionType[] _ids = [];

    private ZenkClan _clan = null!;

    protected override void AddActions()
    {
        foreach (var action in _ids.Select(ClanActions.GetAction))
            AddAction(action, action.LocalizedText);
    }

    public bool IsAnyAvailable(ZenkClan clan) => Array.Exists(_ids, id => ClanActions.GetAction(id).IsAvailable(clan));

    /// <param name="position">The position on the screen, in pixels.</param>
    public void Show(ZenkClan clan, Vector2 position)
    {
        ArgumentNullException.ThrowIfNull(clan);
        _clan = clan;
        ShowAvailable(position, action => action.IsAvailable(clan));
    }

    protected override void Run(IItemAction<ClanActionType, ZenkClan> action) => _ = action.Execute(_clan);
}
