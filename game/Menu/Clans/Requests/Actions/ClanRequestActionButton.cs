/*
 * Gives the base button the actions named in _ids and the request they apply to, and passes each
 * executed action on to the listener.
 */
using Korvanth.Vashmere.Main.Clan.Actions;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Main.Clan.Requests.Actions;

public sealed class ClanRequestActionButton : FirstActionButton<ClanRequestActionType, ZenkClanRequest>
{
    [Field]
    private ClanRequestActionType[] _ids = [];

    private IClanRequestActionListener? _listener;

    protected override IEnumerable<IItemAction<ClanRequestActionType, ZenkClanRequest>> Actions =>
        _ids.Select(ClanRequestActionExecutor.GetAction);

    public void SetRequest(ZenkClanRequest request) => SetItem(request);

    public void SetListener(IClanRequestActionListener listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        _listener = listener;
    }

    /// <summary>
    /// Without a listener the action still runs, but nobody is told about it.
    /// </summary>
    protected override void OnExecuted(ClanRequestActionType id, ZenkClanRequest request) => _listener?.OnActionExecuted(id, request);
}
