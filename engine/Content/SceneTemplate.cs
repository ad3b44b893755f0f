namespace Korvanth.Engine;

/// <summary>A scene as described by its file. Loading the scene copies it.</summary>
internal sealed class SceneTemplate : EngineObject
{
    public readonly List<SceneObject> Roots = [];
    public Surroundings Surroundings = new();
}
