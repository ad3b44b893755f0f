using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Common;

/// <summary>
/// Shows passing notices with a fixed number of views. Each hides by itself after a while; when all are busy, the oldest gives up its
/// place.
/// </summary>
public sealed class TimedViewPool<T>
    where T : View
{
    // Those that are shown come first, the oldest at the head; the views stand in the same order on the screen.
    private readonly List<Entry> _entries = [];
    private readonly float _timeToLive;
    private Routine? _expiryRoutine;

    /// <param name="viewPrefab">The model for the views, beside which they stand. It stays hidden.</param>
    /// <param name="count">At least 1.</param>
    /// <param name="timeToLive">Seconds.</param>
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

    /// <summary>Called whenever nothing is shown any more.</summary>
    public Action? OnAllHidden { get; set; }
    public int Capacity => _entries.Count;

    /// <summary>A view for a new notice. The caller fills and shows it.</summary>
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
