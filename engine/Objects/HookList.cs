namespace Korvanth.Engine;

/// <summary>
/// The components that override one method of the frame, in order. A component that is enabled during a pass is called from the next one
/// on. Otherwise a key that opens a screen would close it in the same frame.
/// </summary>
internal sealed class HookList(World world, Action<Component> hook)
{
    public static readonly Comparison<Component> InOrder = (a, b) =>
        a.Kind.Order != b.Kind.Order ? a.Kind.Order.CompareTo(b.Kind.Order) : a.Serial.CompareTo(b.Serial);

    private readonly List<Component> _members = [];
    private readonly List<Component> _newcomers = [];
    private readonly HashSet<Component> _known = [];

    public void Add(Component component)
    {
        component.RunsSincePass = world.Pass;
        if (_known.Add(component))
            _newcomers.Add(component);
    }

    public void Run()
    {
        var now = ++world.Pass;
        var stale = false;
        if (_newcomers.Count > 0)
        {
            _members.AddRange(_newcomers);
            _newcomers.Clear();
            _members.Sort(InOrder);
        }
        foreach (var component in _members)
        {
            if (!component.Running)
                stale = true;
            else if (component.IsAttached && component.RunsSincePass < now && (component.IsStarted || !component.Kind.HasStarted))
                try
                {
                    hook(component);
                }
                catch (Exception failure)
                {
                    EngineLog.Exception(failure, component);
                }
        }
        if (stale)
            _members.RemoveAll(c => !c.Running && _known.Remove(c));
    }
}
