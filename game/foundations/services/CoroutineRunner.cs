namespace Korvanth.Vashmere.Common;

/// <summary>Runs routines for classes that are no components or are inactive. The routines end with the scene.</summary>
public sealed class CoroutineRunner : Component
{
    private static readonly PerApp<CoroutineRunner?> _instance = new();

    public static CoroutineRunner Instance
    {
        get
        {
            if (_instance.Value == null)
                _instance.Value = new SceneObject(nameof(CoroutineRunner)).AddComponent<CoroutineRunner>();
            return _instance.Value!;
        }
    }

    protected override void OnDestroyed() => _instance.Value = null;
}
