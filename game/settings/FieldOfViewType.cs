namespace Korvanth.Vashmere.Settings;

/// <summary>How wide one sees one's own arms.</summary>
public enum FieldOfViewType
{
    Standard,

    /// <summary>Narrower: they look smaller and further away.</summary>
    Classic,
}
