namespace Korvanth.Engine;

/// <summary>Fades or tints everything below it, and controls its interaction.</summary>
[OnePerObject]
public sealed class CanvasGroup : CanvasPart
{
    /// <summary>Multiplied with the values of parent groups. With a result of 0 the pointer is ignored.</summary>
    public float Alpha = 1;

    /// <summary>Also multiplied. White elements get this colour.</summary>
    public Color Color = Color.White;

    /// <summary>False shows all controls below as disabled.</summary>
    public bool Interactable = true;

    /// <summary>False lets the pointer pass through everything below.</summary>
    public bool BlocksPointer = true;

    /// <summary>Ignores all parent groups.</summary>
    public bool IgnoreParents;

    /// <summary>The resulting colour for all elements below. Its alpha is that of the group.</summary>
    internal Color Over(Color above) => (IgnoreParents ? Color.White : above) * Color * new Color(1, 1, 1, Alpha);

    /// <summary>The combined effect of all groups from here to the root.</summary>
    internal static (Color Color, bool Interactable, bool BlocksPointer) Above(Transform? place)
    {
        var (color, interactable, blocks) = (Color.White, true, true);
        for (; place is CanvasRect rect; place = place.Parent)
            if (rect.Fading is { } group)
            {
                color *= group.Color * new Color(1, 1, 1, group.Alpha);
                interactable &= group.Interactable;
                blocks &= group.BlocksPointer;
                if (group.IgnoreParents)
                    break;
            }
        return (color, interactable, blocks);
    }
}
