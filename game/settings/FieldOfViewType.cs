namespace Korvanth.Vashmere.Settings;

/// <summary>Field of view of the first-person arms.</summary>
public enum FieldOfViewType
{
    Standard,

    /// <summary>Narrower: they look smaller and further away.</summary>
    Classic,
}
