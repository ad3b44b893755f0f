namespace Korvanth.Vashmere.Common;

/// <summary>A scene object that is created once and reused over the network.</summary>
public interface IPooledSceneObject
{
    /// <summary>Called after the object was created for the pool.</summary>
    void Hide();

    /// <summary>Called when the object is taken from the pool.</summary>
    void Show();

    /// <summary>Called when the object returns to the pool.</summary>
    void Deactivate();
}
