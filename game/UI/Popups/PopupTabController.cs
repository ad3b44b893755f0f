namespace Korvanth.Vashmere.UI;

/// <summary>A popup that exists once and can be opened from anywhere.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class PopupTabController<T> : PopupController
    where T : PopupTabController<T>
{
    private static readonly PerApp<T?> _instance = new();

    public static T? Instance => _instance.Value == null ? null : _instance.Value;

    public override void Initialize()
    {
        if (Instance != null)
            throw new InvalidOperationException("Instance already initialized, duplicate controller?");
        base.Initialize();
        _instance.Value = (T)this;
    }

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }
}
