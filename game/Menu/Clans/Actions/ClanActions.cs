/*
 * Gives clan buttons and menus one lookup from a ClanActionType to the action that supplies its
 * text, availability and effect. GetAction passes the id to a registry, which drops actions
 * without text when it is built and searches the rest on each call. A new action must join the
 * list in ClanActions before its id can be used.
 */
using Korvanth.Vashmere.Clan;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Actions;

/// <summary>All actions for clans.</summary>
public static class ClanActions
{
    private static readonly PerApp<ActionRegistry<ClanActionType, ZenkClan>> _actions = new(() =>
        new(new ViewClanProfileAction(), new JoinToClanAction(), new SendJoinRequestToClanAction(), new OpenAnotherClanProfileAction())
    );

    public static IItemAction<ClanActionType, ZenkClan> GetAction(ClanActionType id) => _actions.Value.Get(id);
}

/// <summary>What a click on a clan does.</summary>
public sealed class ViewClanProfileAction : IClanAction
{
    public ClanActionType ActionType => ClanActionType.ViewClanProfile;

    public string LocalizedText => Texts.Get("Clan/ClanProfileTitle");

    public bool IsAvailable(ZenkClan clan) => true;

    public Task Execute(ZenkClan clan) => ClanProfileManager.Instance.OpenClanProfileAsync(clan);
}

/// <summary>Finds actions by their id. Actions without a text are left out.</summary>
internal sealed class ActionRegistry<TId, TItem>
{
    private static readonly Log _log = Log.GetLogger(nameof(ActionRegistry<,>));

    private readonly IItemAction<TId, TItem>[] _actions;

    public ActionRegistry(params IItemAction<TId, TItem>[] actions)
    {
        foreach (var action in actions.Where(action => string.IsNullOrEmpty(action.LocalizedText)))
            _log.Warning($"Action {action.ActionType} is invalid (LocalizedText is null or empty)");
        _actions = Array.FindAll(actions, action => !string.IsNullOrEmpty(action.LocalizedText));
    }

    /// <summary>
    /// Throws InvalidOperationException if no kept action has the id, even when one was dropped for
    /// its empty text. With duplicate ids, the earlier constructor argument wins.
    /// </summary>
    public IItemAction<TId, TItem> Get(TId id) => _actions.First(action => EqualityComparer<TId>.Default.Equals(action.ActionType, id));
}
