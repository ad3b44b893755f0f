namespace Korvanth.Vashmere.UI;

/// <summary>A screen: set up once, then opened and closed any number of times.</summary>
public interface IController
{
    void Initialize();
    void Open();
    void Close();
    bool IsVisible { get; }
}
