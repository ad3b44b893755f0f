namespace Korvanth.Vashmere.Common;

/// <summary>Runs coroutines for classes that are not components and for inactive components. They stop when the scene ends.</summary>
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
