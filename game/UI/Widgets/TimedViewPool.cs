using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Common;

/// <summary>
/// A pool for messages that disappear after some time, such as the kill feed. If all views are in use, the oldest message is replaced.
/// </summary>
public sealed class TimedViewPool<T>
    where T : View
{
    // Visible entries come first, the oldest at the start. The views have the same order on the screen.
    private readonly List<Entry> _entries = [];
    private readonly float _timeToLive;
    private Routine? _expiryRoutine;

    /// <param name="viewPrefab">The template for the views. They are placed beside it, and it stays hidden.</param>
    /// <param name="count">At least 1.</param>
    /// <param name="timeToLive">How long each view stays visible, in seconds.</param>
    public TimedViewPool(T viewPrefab, int count, float timeToLive)
    {
        if (viewPrefab == null)
            throw new ArgumentNullException(nameof(viewPrefab));
        _timeToLive = timeToLive;
        for (var i = 0; i < count; i++)
        {
            var view = EngineObject.Clone(viewPrefab, viewPrefab.Transform.Parent);
            view.Hide();
            _entries.Add(new Entry(view));
        }
        viewPrefab.Hide();
    }

    /// <summary>Runs when the last view was hidden.</summary>
    public Action? OnAllHidden { get; set; }
    public int Capacity => _entries.Count;

    /// <summary>Returns a view for a new message. The caller fills and shows it.</summary>
    public T Get()
    {
        var entry = _entries.Find(static entry => !entry.View.IsVisible) ?? RecycleOldest();
        entry.ShownAt = Time.Now;
        _expiryRoutine ??= CoroutineRunner.Instance.StartRoutine(Expire());
        return entry.View;
    }

    public void HideAll()
    {
        while (_entries[0].View.IsVisible)
            RecycleOldest();
        OnAllHidden?.Invoke();
        CoroutineRunner.Instance.StopRoutine(_expiryRoutine);
        _expiryRoutine = null;
    }

    private Entry RecycleOldest()
    {
        var oldest = _entries[0];
        _entries.RemoveAt(0);
        _entries.Add(oldest);
        oldest.View.Hide();
        oldest.View.Transform.SetLast();
        return oldest;
    }

    private IEnumerator Expire()
    {
        do
        {
            yield return new WaitSeconds(_timeToLive);
            if (_entries[0].View.IsVisible && Time.Now - _entries[0].ShownAt > _timeToLive)
                RecycleOldest();
        } while (_entries[0].View.IsVisible);
        _expiryRoutine = null;
        OnAllHidden?.Invoke();
    }

    private sealed class Entry(T view)
    {
        public readonly T View = view;
        public float ShownAt;
    }
}
