namespace Korvanth.Vashmere.UI;

public abstract class SingletonBase : Component
{
    /// <summary>Makes this component the instance that others find.</summary>
    public abstract void Elect();
}

/// <summary>A component that is placed in the scene exactly once. It is found there, never created.</summary>
/// <typeparam name="T">The component itself.</typeparam>
public abstract class ManlySingleton<T> : SingletonBase
    where T : ManlySingleton<T>
{
    private static readonly Log _log = Log.GetLogger(typeof(T));
    private static readonly PerApp<T?> _myInstance = new();

    /// <summary>Logs an error if there is none, or more than one.</summary>
    public static T? Instance
    {
        get
        {
            if (_myInstance.Value != null)
                return _myInstance.Value;
            var found = Scenes.FindAll<T>();
            if (found.Length > 1)
                _log.Error(
                    $"<B>Doubleton?</B> Do you really want two instances of <B><i>{typeof(T).Name}</i></B>?\n",
                    found[1].SceneObject
                );
            _myInstance.Value = found.FirstOrDefault();
            if (found.Length == 0)
                _log.Error($"An instance of {typeof(T).Name} could not be found. Add it to the scene.");
            return _myInstance.Value;
        }
    }

    public static T? InstanceOrNull
    {
        get
        {
            if (_myInstance.Value == null)
                _myInstance.Value = Scenes.FindFirst<T>();
            return _myInstance.Value;
        }
    }

    public static bool Exists => InstanceOrNull != null;

    public override void Elect() => _myInstance.Value = (T)this;

    public void Abdicate()
    {
        if (ReferenceEquals(_myInstance.Value, this))
            _myInstance.Value = null;
    }

    protected override void OnDestroyed() => _myInstance.Value = null;
}
