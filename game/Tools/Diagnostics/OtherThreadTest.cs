using Korvanth.Vashmere.Core2;

namespace Korvanth.Vashmere.Tools;

/// <summary>Works on another thread. Its progress appears on the button, and its exception in the log.</summary>
public sealed class OtherThreadTest : Component
{
    private const int Steps = 3;

    [Field]
    private Button _button = null!;

    [Field]
    private Label _text = null!;

    protected override void OnCreated()
    {
        // Other threads may use these services but not create them.
        _ = (MainThreadExecutor.Instance, Log2.Instance);
        _button.Clicked += () => Task.Run(Work);
    }

    private void Work()
    {
        for (var step = 1; step <= Steps; step++)
        {
            var done = step;
            MainThreadExecutor.Instance.Enqueue(() => _text.Text = $"{done} of {Steps}");
        }
        Log2.Exception(new InvalidOperationException("An exception of another thread"));
    }
}
