namespace Korvanth.Vashmere.UI;

/// <summary>Finds the views among its children by their class.</summary>
public class ViewContainer : View
{
    private readonly Dictionary<Type, View> _views = [];
    private bool _isInitialized;

    /// <summary>Activates all views for one frame, so that they are created while the screen loads, and then hides them.</summary>
    public virtual IEnumerator Initialize()
    {
        _isInitialized = true;
        Register(true);
        yield return null;
        Register(false);
    }

    private void Register(bool active)
    {
        for (int i = 0; i < Transform.ChildCount; i++)
            if (Transform.GetChild(i).GetComponent<View>() is { } view)
            {
                _views[view.GetType()] = view;
                view.SceneObject.SetActive(active);
            }
    }

    public T GetView<T>()
        where T : View
    {
        if (!_isInitialized)
            throw new InvalidOperationException("Not initialized yet");
        return _views.TryGetValue(typeof(T), out var view) ? (T)view : throw new KeyNotFoundException($"View {typeof(T).Name} not found");
    }
}
