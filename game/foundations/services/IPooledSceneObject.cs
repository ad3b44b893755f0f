namespace Korvanth.Vashmere.Common;

/// <summary>An object of the scene that is made once and handed out over the network again and again.</summary>
public interface IPooledSceneObject
{
    /// <summary>It has just been made for the store.</summary>
    void Hide();

    /// <summary>It is handed out.</summary>
    void Show();

    /// <summary>It has come back.</summary>
    void Deactivate();
}
