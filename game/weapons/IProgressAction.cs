namespace Korvanth.Vashmere.Controls;

/// <summary>Something in a player's hands that takes its time.</summary>
public interface IProgressAction
{
    bool IsInProgress { get; }

    /// <summary>0 to 1.</summary>
    float Progress { get; }

    /// <summary>Seconds.</summary>
    float TimeLeft { get; }
    string ProgressName { get; }
}
