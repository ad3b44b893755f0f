namespace Korvanth.Engine;

/// <summary>Base of classes whose objects are files of the content: the root element is the class, its attributes are the fields.</summary>
public abstract class DataAsset : EngineObject;

/// <summary>Gets a call once its content is set, on every object, record and copy: the place to repair and index data.</summary>
public interface IAfterLoad
{
    void AfterLoad();
}

/// <summary>
/// A root element that makes something else than itself: <c>&lt;Mesh&gt;</c> is read into the class <c>MeshRecipe</c>, whose
/// <see cref="Make"/> gives the mesh. So a new kind of root element is a new class and nothing else.
/// </summary>
/// <typeparam name="T">What it makes.</typeparam>
public abstract class Recipe<T> : IRecipe
    where T : EngineObject
{
    /// <summary>Path of the asset that is to be made.</summary>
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

/// <summary>Reads its own element, where that says more than fields can hold.</summary>
public interface IReadsElement
{
    void Read(System.Xml.Linq.XElement element, ContentReader reader);
}

/// <summary>An asset from which a whole scene follows, such as a level: <c>Scenes.Load</c> finds it by its name like any other scene.</summary>
public interface IWritesScene
{
    Surroundings Surroundings { get; }

    /// <summary>The scene as the content would write it.</summary>
    System.Xml.Linq.XElement WriteScene();
}

/// <summary>Adds assets that are computed, not written: pictures of items, materials out of one table.</summary>
public interface IAssetSource
{
    /// <summary>All paths with the types of what lies there.</summary>
    IEnumerable<(string Path, Type Type)> Assets { get; }

    /// <summary>Returns null if the asset turns out not to exist.</summary>
    EngineObject? Make(string path);
}
