namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Is told when any object becomes visible or hidden.</summary>
public interface IOcclusionListener
{
    void OnOccludeeVisible(ObjectOccludee occludee);
    void OnOccludeeInvisible(ObjectOccludee occludee);
}
