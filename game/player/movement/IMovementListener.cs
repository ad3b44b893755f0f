namespace Korvanth.Vashmere.Player;

/// <summary>A component of a player's object that wants to know what his feet do, on every client.</summary>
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
