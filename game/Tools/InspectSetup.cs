/*
 * Runs through a list of item ids and shows each item that the inspect manager accepts, logging an
 * error for the others. OnCreated prepares the managers, Play picks the ids and starts ShowAll,
 * and IsDone tells a caller when the run is over.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows all items one after the other, to find those that look wrong or cannot be shown.</summary>
public sealed class InspectSetup : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(InspectSetup));

    [Field]
    private InspectManager2 _inspectManager = null!;

    /// <summary>
    /// When true, Play ignores _inventoryIds and takes all values of the enum.
    /// </summary>
    [Field]
    private bool _allInventoryIds;

    [Field]
    private InventoryId[] _inventoryIds = [];

    /// <summary>How long each item is shown, in seconds.</summary>
    [Field]
    private float _interval = 0.5f;

    /// <summary>False while items are being shown.</summary>
    public bool IsDone { get; private set; } = true;

    protected override void OnCreated()
    {
        SettingsManager.EnsureCreated();
        InventoryManager.EnsureCreated();
        _inspectManager.Initialize(InspectDisplayMode.FullScreen);
    }

    public void Play()
    {
        // Stops a run that is still going, so two runs never compete for the display. The stopped
        // run does not set IsDone; the new one does so at its end.
        StopAllRoutines();
        StartRoutine(ShowAll(_allInventoryIds ? Enum.GetValues<InventoryId>() : _inventoryIds));
    }

    /// <summary>
    /// Overwrites both fields, so later calls of Play also show only the badges.
    /// </summary>
    public void PlayBadges()
    {
        _inventoryIds = [.. Enum.GetValues<InventoryId>().Where(InventoryManager.Instance.IsBadge)];
        _allInventoryIds = false;
        Play();
    }

    private IEnumerator ShowAll(InventoryId[] ids)
    {
        IsDone = false;
        foreach (var id in ids)
        {
            if (id == InventoryId.None)
                continue;
            // Logged before the item is shown, so that a failure while showing it can be traced to
            // its id.
            _log.Info($"Check {id}");
            if (_inspectManager.CanBeInspected((int)id))
            {
                // The interval begins only after ShowItem has finished, so loading does not
                // shorten the time on screen.
                yield return _inspectManager.ShowItem((int)id);
                yield return new WaitSeconds(_interval);
            }
            else
                _log.Error($"{id} can not be inspected", this);
        }
        IsDone = true;
    }
}
