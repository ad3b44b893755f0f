namespace Korvanth.Engine;

/// <summary>An object in a scene with a position and components.</summary>
public sealed class SceneObject : EngineObject
{
    internal readonly List<Component> Components = [];
    private string _tag = "";

    /// <summary>Belongs to <see cref="Scenes.Active"/>.</summary>
    public SceneObject(string name, params Type[] components)
        : this(name, Transform.For(components))
    {
        World.Current.Landing.Adopt(this);
        Awaken(this);
        try
        {
            foreach (var type in components)
                AddComponent(type);
        }
        catch
        {
            // The caller never receives the object, so it must be destroyed here.
            DestroyNow(this);
            throw;
        }
    }

    /// <summary>Creates an object without a scene, with an existing transform.</summary>
    internal SceneObject(string name, Transform place)
    {
        Name = name;
        Scene = null!;
        Transform = place;
        place.SceneObject = this;
        Components.Add(place);
    }

    /// <summary>Creates a template in code, for computed assets. Templates belong to no scene.</summary>
    public static SceneObject Template(string name, SceneObject? below = null)
    {
        var made = new SceneObject(name, new Transform());
        if (below is not null)
            made.Transform.SetParent(below.Transform, false);
        return made;
    }

    public override string Name
    {
        get => base.Name;
        set
        {
            base.Name = value;
            Transform?.TellAbove();
        }
    }

    public Transform Transform { get; internal set; }

    /// <summary>Null for templates.</summary>
    public Scene Scene { get; internal set; }

    /// <summary>Used by physics and rendering. Children have their own layers.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var component in Components)
                if (component is Collider collider)
                    collider.Reshape();
        }
    }

    public string Tag
    {
        get => _tag;
        set => _tag = value ?? "";
    }

    public bool ActiveSelf { get; private set; } = true;

    /// <summary>The object and all its parents are active.</summary>
    public bool Active { get; private set; } = true;

    /// <summary>The object or one of its parents will be destroyed.</summary>
    internal bool IsDoomed { get; private set; }

    /// <summary>It is being destroyed, and its last methods were called.</summary>
    internal bool IsEnding;

    /// <summary>The object itself will be destroyed.</summary>
    internal bool IsDoomedItself { get; private set; }

    public void SetActive(bool on)
    {
        NeedsLife();
        if (ActiveSelf == on)
            return;
        ActiveSelf = on;
        Transform.OrderChanged();
        UpdateActive();
    }

    /// <summary>The object is not destroyed when another scene is loaded. Only for objects without a parent.</summary>
    public void KeepAcrossScenes()
    {
        NeedsLife();
        if (Transform.Parent != null)
            throw new InvalidOperationException($"{this} is no root object, so it cannot be kept across scenes.");
        World.Current.Kept.Adopt(this);
    }

    public T AddComponent<T>()
        where T : Component => (T)AddComponent(typeof(T));

    public Component AddComponent(Type type) => Add(type, null);

    /// <summary>Adds a component with the content of another one.</summary>
    public T AddCopy<T>(T of)
        where T : Component
    {
        of.NeedsLife();
        return (T)Add(of.GetType(), of);
    }

    private Component Add(Type type, Component? like)
    {
        NeedsLife();
        var kind = ComponentKind.Of(type);
        var there = kind.IsOnePerObject ? Components.Find(type.IsInstanceOfType) : null;
        if (there is null)
            foreach (var needed in kind.Needs)
                if (!Components.Exists(needed.IsInstanceOfType))
                    AddComponent(needed);
        var added = there ?? Make(type);
        if (like is not null)
            Cloning.CopyContent(like, added);
        return there ?? Wake(added);
    }

    private Component Wake(Component component)
    {
        if (Scene == null || !Active)
            return component;
        try
        {
            component.IsCreated = true;
            component.OnCreated();
        }
        catch
        {
            // The caller gets the exception, and the incomplete component is removed.
            World.Current.DestroyNow(component, silent: true);
            throw;
        }
        if (component != null)
            UpdateRunning(component);
        return component!;
    }

    /// <summary>Adds a component without calling its methods, because its content must be set first.</summary>
    internal Component Make(Type type)
    {
        if (Transform is not CanvasRect && CanvasRect.IsWantedBy(type))
            CanvasRect.TakeOver(Transform);
        if (type == typeof(CanvasRect))
            return Transform;
        var component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        component.SceneObject = this;
        Components.Add(component);
        component.Joined();
        return component;
    }

    public T GetOrAdd<T>()
        where T : Component => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponent<T>()
        where T : class
    {
        NeedsLife();
        foreach (var component in Components)
            if (component is T found)
                return found;
        return null;
    }

    public T[] GetComponents<T>()
        where T : class
    {
        NeedsLife();
        var found = new List<T>();
        foreach (var component in Components)
            if (component is T wanted)
                found.Add(wanted);
        return [.. found];
    }

    /// <summary>Includes this object, even if it is inactive.</summary>
    public T? GetComponentInChildren<T>(bool inactive = false)
        where T : class
    {
        if (GetComponent<T>() is { } own)
            return own;
        foreach (var child in Transform.Children)
            if ((inactive || child.SceneObject.ActiveSelf) && child.SceneObject.GetComponentInChildren<T>(inactive) is { } found)
                return found;
        return null;
    }

    public T[] GetComponentsInChildren<T>(bool inactive = false)
        where T : class
    {
        NeedsLife();
        var found = new List<T>();
        Collect(found, inactive);
        return [.. found];
    }

    private void Collect<T>(List<T> found, bool inactive)
        where T : class
    {
        foreach (var component in Components)
            if (component is T wanted)
                found.Add(wanted);
        foreach (var child in Transform.Children)
            if (inactive || child.SceneObject.ActiveSelf)
                child.SceneObject.Collect(found, inactive);
    }

    public T? GetComponentInParents<T>(bool inactive = false)
        where T : class
    {
        NeedsLife();
        for (var place = Transform; place != null; place = place.Parent)
            if ((inactive || place == Transform || place.SceneObject.Active) && place.SceneObject.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The nearest one comes first.</summary>
    public T[] GetComponentsInParents<T>(bool inactive = false)
        where T : class
    {
        NeedsLife();
        var found = new List<T>();
        for (var place = Transform; place != null; place = place.Parent)
            if (inactive || place == Transform || place.SceneObject.Active)
                found.AddRange(place.SceneObject.GetComponents<T>());
        return [.. found];
    }

    /// <summary>Finds the first active object with this name.</summary>
    public static SceneObject? Find(string name) => World.Current.FindFirst(o => o.Name == name);

    public static SceneObject? FindByTag(string tag) => World.Current.FindFirst(o => o.Tag == tag);

    internal void SetActiveBeforeLife(bool on)
    {
        ActiveSelf = on;
        SpreadActive(null);
    }

    /// <summary>Updates everything below after the active state or the parent has changed, and calls the resulting methods.</summary>
    internal void UpdateActive()
    {
        var changed = new List<SceneObject>();
        SpreadActive(changed);
        if (changed.Count == 0 || Scene == null)
            return;
        if (Active)
            AwakenAll(changed);
        else
            foreach (var o in changed)
            foreach (var component in o.Components.ToArray())
                o.UpdateRunning(component);
    }

    /// <summary>The tree was moved out of a template or into one.</summary>
    internal void ChangeWorlds()
    {
        SpreadActive(null);
        Awaken(this);
    }

    private void SpreadActive(List<SceneObject>? changed)
    {
        var active = ActiveSelf && (Transform.Parent == null || Transform.Parent.SceneObject.Active);
        if (active == Active)
            return;
        Active = active;
        changed?.Add(this);
        foreach (var child in Transform.Children)
            child.SceneObject.SpreadActive(changed);
    }

    /// <summary>Calls the first methods of new trees whose content is complete.</summary>
    internal static void Awaken(params ReadOnlySpan<SceneObject> roots)
    {
        var tree = new List<SceneObject>();
        foreach (var root in roots)
            root.Gather(tree);
        AwakenAll(tree);
    }

    private void Gather(List<SceneObject> tree)
    {
        tree.Add(this);
        foreach (var child in Transform.Children)
            child.SceneObject.Gather(tree);
    }

    // All objects of a tree are created before any is enabled. Each method may disable or destroy objects, so all are checked again.
    private static void AwakenAll(List<SceneObject> tree)
    {
        foreach (var o in tree)
        foreach (var component in o.Components.ToArray())
            if (o.Active && !o.IsDoomed && component != null && !component.IsCreated)
            {
                component.IsCreated = true;
                if (!Guard.Try(component, static c => c.OnCreated()))
                    component.Enabled = false;
            }
        foreach (var o in tree)
        foreach (var component in o.Components.ToArray())
            o.UpdateRunning(component);
    }

    internal void UpdateRunning(Component component)
    {
        if (component == null)
            return;
        // Objects that will be destroyed are not started.
        if (!component.Running && (IsDoomed || component.IsDoomed))
            return;
        var runs = Scene != null && Active && component.Enabled && component.IsCreated && !component.IsGone;
        if (!Active || Scene == null)
            Routine.StopAll(component);
        if (runs == component.Running)
        {
            UpdateAttached(component);
            return;
        }
        component.Running = runs;
        if (runs)
        {
            World.Current.Began(component);
            UpdateAttached(component);
            Guard.Try(component, static c => c.OnEnabled());
        }
        else
        {
            Guard.Try(component, static c => c.OnDisabled());
            UpdateAttached(component);
        }
    }

    private void UpdateAttached(Component component)
    {
        var attached = component.Running && !IsDoomed && !component.IsDoomed;
        if (attached == component.IsAttached)
            return;
        component.IsAttached = attached;
        Guard.Try(component, attached ? static c => c.Attach() : static c => c.Detach());
    }

    internal void Doom()
    {
        IsDoomedItself = true;
        SpreadDoom();
    }

    /// <summary>An object that is moved out of a tree before its destruction is kept.</summary>
    internal void SpreadDoom()
    {
        var doomed = IsDoomedItself || Transform.Parent != null && Transform.Parent.SceneObject.IsDoomed;
        if (doomed == IsDoomed)
            return;
        IsDoomed = doomed;
        Transform.OrderChanged();
        foreach (var component in Components)
            UpdateAttached(component);
        foreach (var child in Transform.Children)
            child.SceneObject.SpreadDoom();
    }
}
