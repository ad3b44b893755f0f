namespace Korvanth.Vashmere.Settings;

/// <summary>The field of view for the first-person arms.</summary>
public enum FieldOfViewType
{
    Standard,

    /// <summary>The arms look smaller and further away.</summary>
    Classic,
}
