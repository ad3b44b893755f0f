using System.Collections;

namespace Korvanth.Engine;

/// <summary>Base of all parts of a scene object. Its methods are called during the frame, see <see cref="Stage"/>.</summary>
public abstract class Component : EngineObject
{
    internal readonly ComponentKind Kind;
    internal readonly long Serial = World.NextSerial();
    internal List<Routine>? Routines;

    /// <summary>OnCreated was called.</summary>
    internal bool IsCreated;
    internal bool IsStarted;

    /// <summary>The pass of the frame in which it was enabled. Its methods are called from the next pass on.</summary>
    internal long RunsSincePass;

    /// <summary>It will be destroyed without its object.</summary>
    internal bool IsDoomed;

    /// <summary>Its last methods were called, or are being called now.</summary>
    internal bool IsEnding;

    /// <summary>
    /// The engine's subsystems know the component. This ends as soon as it is marked for destruction, earlier than <see cref="Running"/>.
    /// </summary>
    internal bool IsAttached;

    private bool _enabled = true;

    protected Component() => Kind = ComponentKind.Of(GetType());

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    /// <summary>The name of its object.</summary>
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

    /// <summary>The component is enabled, its object is active, and OnCreated was called.</summary>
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

    /// <summary>Runs the routine up to its first wait before it returns.</summary>
    public Routine StartRoutine(IEnumerator steps) => App.Current.Routines.Start(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines() => Routine.StopAll(this);

    /// <summary>
    /// Runs an action after some seconds of game time, also if the object is inactive by then, but not if this component was destroyed.
    /// </summary>
    public void After(float seconds, Action action) => App.Current.Routines.After(this, seconds, action);

    /// <summary>Called once, when the object is active for the first time.</summary>
    protected internal virtual void OnCreated() { }

    protected internal virtual void OnEnabled() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>Called once, before the first OnPhysicsStep or OnFrame.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnPhysicsStep() { }

    /// <summary>Called once per frame on the components next to an animator, before hands and feet move to their targets.</summary>
    protected internal virtual void OnAnimatorIk() { }

    /// <summary>Two bodies have begun to touch. Also called while the component is disabled, like the following methods.</summary>
    protected internal virtual void OnContactBegin(Contact contact) { }

    /// <summary>Called once per physics step.</summary>
    protected internal virtual void OnContactStay(Contact contact) { }

    protected internal virtual void OnContactEnd(Contact contact) { }

    protected internal virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Called once per physics step.</summary>
    protected internal virtual void OnTriggerStay(Collider other) { }

    /// <summary>Also called if one of the objects was disabled or destroyed.</summary>
    protected internal virtual void OnTriggerLeave(Collider other) { }

    protected internal virtual void OnPaused(bool paused) { }

    protected internal virtual void OnFocusChanged(bool focused) { }

    /// <summary>Called at the end of the program, before anything is destroyed.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Called on destruction, if OnCreated was called before.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>The component was added to its object. Its content is not set yet.</summary>
    internal virtual void Joined() { }

    /// <summary>Adds engine components to their subsystem. Called before OnEnabled.</summary>
    internal virtual void Attach() { }

    /// <summary>
    /// Removes engine components from their subsystem. Called after OnDisabled, or at once if they are marked for destruction.
    /// </summary>
    internal virtual void Detach() { }

    /// <summary>Releases resources that the garbage collector does not free.</summary>
    internal virtual void Release() { }
}
