namespace Korvanth.Vashmere.Controls;

/// <summary>Equipment whose action takes some time, such as defusing.</summary>
public interface IProgressAction
{
    bool IsInProgress { get; }

    /// <summary>From 0 to 1.</summary>
    float Progress { get; }

    /// <summary>In seconds.</summary>
    float TimeLeft { get; }
    string ProgressName { get; }
}
