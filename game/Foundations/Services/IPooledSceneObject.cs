namespace Korvanth.Vashmere.Common;

/// <summary>A networked scene object that is reused from a pool.</summary>
public interface IPooledSceneObject
{
    /// <summary>Called when the object has been created for the pool.</summary>
    void Hide();

    /// <summary>Called when the object is taken from the pool.</summary>
    void Show();

    /// <summary>Called when the object is returned to the pool.</summary>
    void Deactivate();
}
