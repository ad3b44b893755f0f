namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that is notified about movement events, on every client.</summary>
public interface IMovementListener
{
    /// <summary>Called when the movement has been initialized and its root transform can be used.</summary>
    void OnMovementReady();
    void OnJumped();

    /// <param name="value">The duration of the fall in seconds.</param>
    void OnLanded(float value);
    void OnCrouched();
    void OnStoodUp();
}
