namespace Korvanth.Engine;

/// <summary>Fades or colours a whole tree, and takes it away from the pointer.</summary>
[OnePerObject]
public sealed class CanvasGroup : CanvasPart
{
    /// <summary>Multiplies downwards. Where the result is 0, nothing takes the pointer.</summary>
    public float Alpha = 1;

    /// <summary>Multiplies downwards too: white parts below take this colour.</summary>
    public Color Color = Color.White;

    /// <summary>False: buttons, fields and all their kin below show as disabled.</summary>
    public bool Interactable = true;

    /// <summary>False: the pointer goes through all below.</summary>
    public bool BlocksPointer = true;

    /// <summary>What groups above say does not count here.</summary>
    public bool IgnoreParents;

    /// <summary>The colour with which it multiplies all below; its alpha is that of the group.</summary>
    internal Color Over(Color above) => (IgnoreParents ? Color.White : above) * Color * new Color(1, 1, 1, Alpha);

    /// <summary>What the groups from here up to the root say together.</summary>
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
