namespace Korvanth.Vashmere.Game.UI;

/// <summary>A list of messages that disappear after some seconds. The views of the lines are reused.</summary>
/// <typeparam name="T">The view of a line.</typeparam>
public abstract class FeedView<T> : GameHudView
    where T : Component
{
    /// <summary>A line with a lower opacity counts as invisible.</summary>
    private const float Imperceptible = 0.01f;

    /// <summary>The template of a line, at the position of the first one.</summary>
    [Field]
    private T _prefab = null!;

    /// <summary>The space between two lines.</summary>
    [Field]
    private float _space = 5;

    /// <summary>In seconds.</summary>
    [Field]
    private float _fadeOutTime = 3;

    [Field]
    private float _fadeOutDuration = 0.5f;

    /// <summary>
    /// Whether the oldest line is at the top and newer ones are below it. Otherwise the newest is at the bottom and older ones are above
    /// it.
    /// </summary>
    [Field]
    private bool _anchorToTop;

    private readonly Queue<Entry> _free = [];
    private readonly List<Entry> _shown = [];
    private Vector2 _origin;
    private float _step;
    private Routine? _expiry;

    protected sealed class Entry(T line, CanvasGroup group)
    {
        public T Line => line;
        public CanvasGroup Group => group;
        public float ShownAt;
    }

    protected abstract int PoolSize { get; }

    /// <summary>How far the lines are moved down to make room for something above them, in canvas units.</summary>
    public float Lowering
    {
        get;
        set
        {
            field = value;
            Arrange();
        }
    }

    protected override void OnInit()
    {
        base.OnInit();
        var first = _prefab.CanvasRect;
        (_origin, _step) = (first.AnchoredPosition, first.Rect.Height + _space);
        for (var i = 0; i < PoolSize; i++)
        {
            var line = Clone(_prefab, first.Parent);
            var entry = new Entry(line, line.SceneObject.GetOrAdd<CanvasGroup>());
            OnEntryHidden(entry);
            _free.Enqueue(entry);
        }
        Destroy(_prefab.SceneObject);
    }

    /// <summary>Returns a new line for the caller to fill. When all are in use, it replaces the oldest.</summary>
    public T Push()
    {
        if (_free.Count == 0)
        {
            Release(_shown[0]);
            StopExpiry();
        }
        var entry = _free.Dequeue();
        entry.ShownAt = Time.Now;
        _shown.Add(entry);
        OnEntryShown(entry);
        Arrange();
        if (_expiry is not { IsRunning: true })
            _expiry = StartRoutine(Expire());
        return entry.Line;
    }

    public void Clear()
    {
        while (_shown.Count > 0)
            Release(_shown[0]);
        StopExpiry();
    }

    public override void Show()
    {
        base.Show();
        // Lines from before the view was hidden still have to expire.
        if (_shown.Count > 0 && _expiry is not { IsRunning: true })
            _expiry = StartRoutine(Expire());
    }

    public override void Hide()
    {
        base.Hide();
        StopExpiry();
    }

    protected virtual void OnEntryShown(Entry entry) => entry.Group.Alpha = 1;

    protected virtual void OnEntryHidden(Entry entry) => entry.Group.Alpha = 0;

    private void StopExpiry()
    {
        StopRoutine(_expiry);
        _expiry = null;
    }

    private void Release(Entry entry)
    {
        OnEntryHidden(entry);
        _shown.Remove(entry);
        _free.Enqueue(entry);
    }

    private void Arrange()
    {
        for (var i = 0; i < _shown.Count; i++)
        {
            var above = _anchorToTop ? -i : _shown.Count - 1 - i;
            _shown[i].Line.CanvasRect.AnchoredPosition = _origin + new Vector2(0, above * _step - Lowering);
        }
    }

    private IEnumerator Expire()
    {
        while (_shown.Count > 0)
        {
            var oldest = _shown[0];
            var left = _fadeOutTime - (Time.Now - oldest.ShownAt);
            if (left >= 0)
            {
                yield return new WaitSeconds(Math.Max(left, Imperceptible));
                continue;
            }
            while (_fadeOutDuration > Imperceptible && oldest.Group.Alpha > Imperceptible)
            {
                oldest.Group.Alpha -= Time.Delta / _fadeOutDuration;
                yield return null;
            }
            Release(oldest);
            Arrange();
        }
        _expiry = null;
    }
}
