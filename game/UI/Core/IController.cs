namespace Korvanth.Vashmere.UI;

/// <summary>A screen. It is initialized once, and can then be opened and closed any number of times.</summary>
public interface IController
{
    void Initialize();
    void Open();
    void Close();
    bool IsVisible { get; }
}
