namespace Korvanth.Engine;

/// <summary>Base of classes whose objects are files of the content. The root element is the class, its attributes are the fields.</summary>
public abstract class DataAsset : EngineObject;

/// <summary>Called after the content of an object was set, for objects, records and copies. Use it to validate and index data.</summary>
public interface IAfterLoad
{
    void AfterLoad();
}

/// <summary>
/// Base of root elements that create another object: <c>&lt;Mesh&gt;</c> is read as a <c>MeshRecipe</c>, whose <see cref="Make"/> returns
/// the mesh. A new kind of root element only needs a new class.
/// </summary>
/// <typeparam name="T">The type of the created object.</typeparam>
public abstract class Recipe<T> : IRecipe
    where T : EngineObject
{
    /// <summary>The path of the created asset.</summary>
    [Runtime]
    public string Path = "";

    protected abstract T Make();

    Type IRecipe.Makes => typeof(T);

    EngineObject IRecipe.Make(string path)
    {
        Path = path;
        return Make();
    }
}

internal interface IRecipe
{
    Type Makes { get; }
    EngineObject Make(string path);
}

/// <summary>
/// An asset that never changes after it was loaded, so it is loaded once for all clients of the process. They read it at the same time, on
/// their own threads. What it computes later must therefore be in a <see cref="Lazy{T}"/>, in a <see cref="Shared{TKey, TValue}"/> or behind
/// a lock. It may only refer to other assets of this kind, and never in a circle: two clients that enter it at different places would wait for
/// each other forever.
/// </summary>
public interface IConstantAsset;

/// <summary>Reads its own element if the fields are not sufficient.</summary>
public interface IReadsElement
{
    void Read(System.Xml.Linq.XElement element, ContentReader reader);
}

/// <summary>An asset that creates a scene, such as a level. <c>Scenes.Load</c> finds it by its name like any other scene.</summary>
public interface IWritesScene
{
    Surroundings Surroundings { get; }

    /// <summary>Returns the scene in the format of the content.</summary>
    System.Xml.Linq.XElement WriteScene();
}

/// <summary>Provides computed assets, such as pictures of items or materials from a table.</summary>
public interface IAssetSource
{
    /// <summary>The paths and types of all assets.</summary>
    IEnumerable<(string Path, Type Type)> Assets { get; }

    /// <summary>Returns null if the asset does not exist.</summary>
    EngineObject? Make(string path);
}
