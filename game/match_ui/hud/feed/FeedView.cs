namespace Korvanth.Vashmere.Game.UI;

/// <summary>News that pass by: each line stays for some seconds and fades, and the others close up. The lines are made once.</summary>
/// <typeparam name="T">What a line is written with.</typeparam>
public abstract class FeedView<T> : GameHudView
    where T : Component
{
    /// <summary>Below it nobody sees a fading end, nor a line.</summary>
    private const float Imperceptible = 0.01f;

    /// <summary>A line that lies where the first one shall stand.</summary>
    [Field]
    private T _prefab = null!;

    /// <summary>Between two lines.</summary>
    [Field]
    private float _space = 5;

    /// <summary>In seconds.</summary>
    [Field]
    private float _fadeOutTime = 3;

    [Field]
    private float _fadeOutDuration = 0.5f;

    /// <summary>
    /// The oldest line stands at the beginning and newer ones below it; otherwise the newest does, with older ones above.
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

    /// <summary>Canvas units by which the lines make room for something above them.</summary>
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

    /// <summary>A new line, to be written at once. When all are in use the oldest gives way.</summary>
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

    public override void Show()
    {
        base.Show();
        // Lines from before it was hidden still have to go.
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
