/*
 * Shows missions in a fixed pool of rows that Initialize creates and each ShowChallenges call
 * fills again from the start.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.GameEvents;

namespace Korvanth.Vashmere.Missions;

/// <summary>A list of missions. Set the handlers before calling <see cref="Initialize"/>.</summary>
public sealed class BattlePassMissionsView : View
{
    [Field]
    private BattlePassMissionView _view = null!;

    [Field]
    private int _poolSize = 6;

    private ViewPool<BattlePassMissionView> _pool = null!;

    public Action<ZenkGameChallenge>? ExecuteHandler { get; set; }
    public Func<string, int>? CurrentPointsProvider { get; set; }
    public Func<string, bool>? IsCompletedProvider { get; set; }

    public void Initialize()
    {
        // The rows get copies of the handlers here, so a handler assigned to the list later
        // doesn't reach them.
        _pool = new(_view, _poolSize);
        foreach (var row in _pool.Views)
            (row.ExecuteHandler, row.CurrentPointsProvider, row.IsCompletedProvider) = (
                ExecuteHandler,
                CurrentPointsProvider,
                IsCompletedProvider
            );
    }

    /// <summary>Shows the missions. Those that don't fit into the list are left out.</summary>
    public void ShowChallenges(IEnumerable<ZenkGameChallenge> challenges, bool hasGoldPass)
    {
        // Starts again at the first row. With 6 rows, 8 missions fill all of them and the last 2
        // are skipped, while 4 missions leave 2 rows for HideUnused.
        _pool.ResetCounter();
        foreach (var challenge in challenges)
            if (_pool.HasAvailable)
                _pool.Get().SetChallenge(challenge, hasGoldPass);
        _pool.HideUnused();
    }
}
