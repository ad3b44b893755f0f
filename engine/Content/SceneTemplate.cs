namespace Korvanth.Engine;

/// <summary>A scene as its text describes it: loading the scene copies it.</summary>
internal sealed class SceneTemplate : EngineObject
{
    public readonly List<SceneObject> Roots = [];
    public Surroundings Surroundings = new();
}
