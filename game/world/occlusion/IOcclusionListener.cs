namespace Korvanth.Vashmere.Occlusion.Dynamic;

/// <summary>Hears whenever an object comes into sight or leaves it.</summary>
public interface IOcclusionListener
{
    void OnOccludeeVisible(ObjectOccludee occludee);
    void OnOccludeeInvisible(ObjectOccludee occludee);
}
