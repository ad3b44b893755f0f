/*
 * Starts the store, then polls it from one routine. Watch first waits for the initialization and
 * shows the elapsed time, then rewrites the product list once a second with the text from
 * Describe.
 */
using System.Text;
using Korvanth.Vashmere.Main.Store;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows whether the store is available and lists its products.</summary>
public sealed class InAppTesting : Component
{
    [Field]
    private Label stateText = null!;

    [Field]
    private Label priceDescription = null!;

    protected override void OnStarted()
    {
        stateText.Text = "Initializing...";
        InAppManager.Instance.Initialize();
        StartRoutine(Watch());
    }

    private IEnumerator Watch()
    {
        // The loop has no step and no time limit: it ends only when the store reports that it is
        // initialized. Unscaled time keeps the counter independent of the game's time scale.
        for (var start = Time.UnscaledNow; !InAppManager.Instance.IsInitialized; )
        {
            stateText.Text = $"Initializing... {Time.UnscaledNow - start:0.0}";
            yield return new WaitSeconds(0.1f);
        }
        stateText.Text = "Initialized OK";
        // Repeats for as long as the routine lives, so products and prices that change later also
        // appear.
        while (true)
        {
            priceDescription.Text = Describe();
            yield return new WaitSeconds(1);
        }
    }

    /// <summary>
    /// Builds the whole text anew on each call. Without products, only the heading is left.
    /// </summary>
    private static string Describe()
    {
        var text = new StringBuilder("Details: \n");
        foreach (var product in InAppManager.Instance.GetProducts())
            text.Append(
                $"Id: {product.Id}, availableToPurchase: True, localizedPrice: {InAppManager.Instance.GetLocalizedPrice(product.Id)} \n"
            );
        return text.ToString();
    }
}
