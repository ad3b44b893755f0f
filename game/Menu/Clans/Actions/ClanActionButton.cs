/*
 * Offers the first available action from a list of ids for the clan given to SetClan, and can hide
 * itself once that action has run.
 */
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Actions;

public sealed class ClanActionButton : FirstActionButton<ClanActionType, ZenkClan>
{
    /// <summary>
    /// Order is priority: of two available actions, the earlier one wins.
    /// </summary>
    [Field]
    private ClanActionType[] _ids = [];

    [Field]
    private bool _hideAfterExecution;

    protected override IEnumerable<IItemAction<ClanActionType, ZenkClan>> Actions => _ids.Select(ClanActions.GetAction);

    public void SetClan(ZenkClan clan) => SetItem(clan);

    protected override void OnExecuted(ClanActionType id, ZenkClan clan)
    {
        if (_hideAfterExecution)
            SceneObject.SetActive(false);
    }
}
