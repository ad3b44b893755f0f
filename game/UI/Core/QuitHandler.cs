/*
 * Keeps callbacks in Listeners for OnQuit to run, on a component that Instance creates with its
 * own scene object on first access and shares until OnDestroyed drops the callbacks and the cached
 * reference.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Closes the open screens when the program quits.</summary>
public sealed class QuitHandler : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(QuitHandler));
    private static readonly PerApp<QuitHandler?> _instance = new();

    public static QuitHandler Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(nameof(QuitHandler)).AddComponent<QuitHandler>();
            return _instance.Value!;
        }
    }

    public HashSet<Action> Listeners { get; } = [];

    protected override void OnQuit()
    {
        // Iterates over a copy, so a listener may add or remove entries while it runs. A failure
        // is logged and the next listener still runs.
        foreach (var listener in Listeners.ToArray())
            try
            {
                listener();
            }
            catch (Exception failure)
            {
                _log.Error(failure, this);
            }
    }

    protected override void OnDestroyed()
    {
        Listeners.Clear();
        _instance.Value = null;
    }
}
