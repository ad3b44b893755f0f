namespace Korvanth.Vashmere.Player;

/// <summary>A component of the player's object that is told about movement events, on every client.</summary>
public interface IMovementListener
{
    /// <summary>The movement has been set up; its root transform can be used.</summary>
    void OnMovementReady();
    void OnJumped();

    /// <param name="value">Seconds of the fall.</param>
    void OnLanded(float value);
    void OnCrouched();
    void OnStoodUp();
}
