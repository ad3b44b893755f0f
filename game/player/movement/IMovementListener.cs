namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player that is notified about movement events, on every client.</summary>
public interface IMovementListener
{
    /// <summary>The movement was initialised. Its root transform can be used.</summary>
    void OnMovementReady();
    void OnJumped();

    /// <param name="value">Seconds of the fall.</param>
    void OnLanded(float value);
    void OnCrouched();
    void OnStoodUp();
}
