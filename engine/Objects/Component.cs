using System.Collections;

namespace Korvanth.Engine;

/// <summary>A part of a scene object that gives it abilities. Its hooks are called by the frame; see <see cref="Stage"/> for when.</summary>
public abstract class Component : EngineObject
{
    internal readonly ComponentKind Kind;
    internal readonly long Serial = World.NextSerial();
    internal List<Routine>? Routines;

    /// <summary>OnCreated has been called.</summary>
    internal bool IsCreated;
    internal bool IsStarted;

    /// <summary>Number of the frame's pass in which it began to run: it takes part from the next pass on.</summary>
    internal long RunsSincePass;

    /// <summary>Marked for destruction without its object.</summary>
    internal bool IsDoomed;

    /// <summary>Its last hooks have had their turn, or have it now.</summary>
    internal bool IsEnding;

    /// <summary>The engine's own subsystems know it. Ends as soon as it is marked for destruction, earlier than <see cref="Running"/>.</summary>
    internal bool IsAttached;

    private bool _enabled = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>A component bears its object's name.</summary>
    public sealed override string Name
    {
        get => SceneObject is null ? "" : SceneObject.Name;
        set => SceneObject.Name = value;
    }

    [Field]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            SceneObject?.UpdateRunning(this);
        }
    }

    /// <summary>Enabled, on an active object, and past OnCreated.</summary>
    public bool Running { get; internal set; }

    public T AddComponent<T>()
        where T : Component => SceneObject.AddComponent<T>();

    public Component AddComponent(Type type) => SceneObject.AddComponent(type);

    public T AddCopy<T>(T of)
        where T : Component => SceneObject.AddCopy(of);

    public T GetOrAdd<T>()
        where T : Component => SceneObject.GetOrAdd<T>();

    public T? GetComponent<T>()
        where T : class => SceneObject.GetComponent<T>();

    public T[] GetComponents<T>()
        where T : class => SceneObject.GetComponents<T>();

    public T? GetComponentInChildren<T>(bool inactive = false)
        where T : class => SceneObject.GetComponentInChildren<T>(inactive);

    public T[] GetComponentsInChildren<T>(bool inactive = false)
        where T : class => SceneObject.GetComponentsInChildren<T>(inactive);

    public T? GetComponentInParents<T>(bool inactive = false)
        where T : class => SceneObject.GetComponentInParents<T>(inactive);

    public T[] GetComponentsInParents<T>(bool inactive = false)
        where T : class => SceneObject.GetComponentsInParents<T>(inactive);

    /// <summary>Runs the steps up to their first wait before it returns.</summary>
    public Routine StartRoutine(IEnumerator steps) => App.Current.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Routine.StopAll(this);

    /// <summary>Acts after some game seconds, also if the object has been hidden meanwhile; not once this component is destroyed.</summary>
    public void After(float seconds, Action action) => App.Current.Routines.After(this, seconds, action);

    /// <summary>Once, at the first moment the object is active.</summary>
    protected internal virtual void OnCreated() { }

    protected internal virtual void OnEnabled() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>Once, before the first OnPhysicsStep or OnFrame.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnPhysicsStep() { }

    /// <summary>Once a frame on the components beside an animator that poses somebody, before hands and feet reach for their places.</summary>
    protected internal virtual void OnAnimatorIk() { }

    /// <summary>Bodies have begun to touch; also called while this component is disabled, like all that follow.</summary>
    protected internal virtual void OnContactBegin(Contact contact) { }

    /// <summary>Once a step.</summary>
    protected internal virtual void OnContactStay(Contact contact) { }

    protected internal virtual void OnContactEnd(Contact contact) { }

    protected internal virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Once a step.</summary>
    protected internal virtual void OnTriggerStay(Collider other) { }

    /// <summary>Also when one side is switched off or destroyed.</summary>
    protected internal virtual void OnTriggerLeave(Collider other) { }

    protected internal virtual void OnPaused(bool paused) { }

    protected internal virtual void OnFocusChanged(bool focused) { }

    /// <summary>At the end of the program, before anything is destroyed.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>On destruction, if OnCreated ever ran.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>It has just been put on its object, switched on or not; its content comes later.</summary>
    internal virtual void Joined() { }

    /// <summary>Where the engine's own components join their subsystem: before OnEnabled.</summary>
    internal virtual void Attach() { }

    /// <summary>Where they leave it: after OnDisabled, or at once when they are marked for destruction.</summary>
    internal virtual void Detach() { }

    /// <summary>Where they give back what the collector does not free.</summary>
    internal virtual void Release() { }
}
