/*
 * Sets up players on the marketplace page and gives tests short commands to trade with. The
 * constructor starts the bench and signs in one client after the other, up to the open market tab.
 * After that, tests give items, open the page of an item with OpenTrade, and click, type and read
 * there by path. Find is the base for these and starts at the trade page. Calls to the backend go
 * through Await, which keeps the bench running until they finish. AssertTruth compares a client
 * with the backend at the end.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Market;
using Korvanth.Vashmere.Main.Market.Requests;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Zenk;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Auth;
using Korvanth.Zenk.Marketplace;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Two players with the marketplace page, connected to the same backend.</summary>
internal sealed class MarketPlace : IDisposable
{
    /// <summary>A box that each player can sell.</summary>
    public const int Box = 401;

    public readonly Bench Bench;

    public MarketPlace(int players = 2)
    {
        Bench = new Bench(players);
        for (var i = 0; i < players; i++)
            SignIn(Bench[i], "player" + i);
    }

    public Client this[int i] => Bench[i];

    /// <summary>
    /// The order matters: the services exist once the connection has begun, the name needs a
    /// signed-in player, and the main scene is loaded for a player who is already known. The
    /// privacy agreement is accepted beforehand.
    /// </summary>
    private void SignIn(Client client, string name)
    {
        var backend = Bench.Backend;
        client.Do(() =>
            BackendLifeline.Begin(
                ZenkEnvironment.Production,
                new ZenkSettings
                {
                    GameId = "vashmere",
                    Key = backend.Settings.Key,
                    Iv = backend.Settings.Iv,
                    Port = backend.Port,
                }
            )
        );
        Await(client, () => ZenkPlayerApi.Instance.SignInAsync(new TokenCredential(name), null));
        Await(client, () => ZenkPlayerService.Instance!.SetName(name));
        client.Do(() =>
        {
            Recipes.Open();
            PrivacyAgreement.AcceptOnDevice();
            Scenes.Load("Main", additive: false);
        });
        // Loading the scene takes a while, and the tabs can be selected once the root tab bar has
        // a current tab.
        Bench.Until(() => client.Do(() => TabBar.RootTab?.CurrentTab != null), 60);
        client.Do(() =>
        {
            TabBar.RootTab!.Select(InventoryController.Instance!);
            Scenes.FindFirst<InventoryTabBar>()!.Select(MarketplaceTabController.Instance!);
        });
        AwaitDialogs(client);
        // The page fades in before it takes clicks.
        Bench.Run(0.5);
    }

    /// <summary>
    /// Runs the bench while the task is open, because blocking on it would stop the clients that
    /// have to finish it. GetResult then throws the task's own exception and not an
    /// AggregateException, so tests can check for it.
    /// </summary>
    public void Await(Client client, Func<Task> call)
    {
        var task = client.Do(call);
        Bench.Until(() => task.IsCompleted, 120);
        task.GetAwaiter().GetResult();
    }

    /// <summary>Gives items to a player.</summary>
    public void Give(int player, params int[] definitions)
    {
        var id = Bench[player].Do(() => ZenkPlayerService.Instance!.Player!.Id);
        // ToArray is needed, as Select alone is lazy and would give nothing.
        Bench.Backend.Do(backend => definitions.Select(definition => backend.Belongings.Give(id, definition).Id).ToArray());
        // The items were added behind the client's back, so it has to load its inventory again.
        Await(Bench[player], () => ZenkPlayerApi.Instance.ReconnectAsync());
    }

    /// <summary>Runs an action of an item's context menu.</summary>
    public void Act(int player, InventoryActionId action, int item)
    {
        // The player must own such an item, or First throws. With several of the same kind, the
        // first one is used.
        Bench[player].Do(() => InventoryActions.Execute(action, InventoryManager.Instance.GetItems().First(i => i.DefinitionId == item)));
        Bench.Run(0.5);
    }

    /// <summary>Opens the page of an item, like a click in the list.</summary>
    public void OpenTrade(int player, int item)
    {
        var client = Bench[player];
        Await(client, async () => TradeController.Instance!.Open(await ZenkMarketplaceService.Instance!.GetTradeAsync(item)));
        AwaitDialogs(client);
    }

    /// <summary>Clicks on something on the page of an item or in one of its popups.</summary>
    public void Click(int player, string path, int times = 1)
    {
        // All clicks come before the next step, so more than one imitates a player who clicks
        // faster than the page reacts.
        for (var i = 0; i < times; i++)
            Bench[player].Input.Click(Find(player, path));
        Bench.Step();
    }

    /// <summary>Types a text into a field and ends the edit.</summary>
    public void Type(int player, string path, string text)
    {
        Bench[player]
            .Do(() =>
            {
                var field = Find(player, path).GetComponent<TextField>()!;
                // Goes through begin and end like a real edit, so that whatever listens for the
                // end of an edit runs too.
                field.BeginEdit();
                field.Text = text;
                field.EndEdit();
            });
        Bench.Step();
    }

    /// <summary>Waits until all popups are closed.</summary>
    private void AwaitDialogs(Client client) => Bench.Until(() => client.Do(() => Scenes.FindAll<Dialog>().Length == 0), 120);

    /// <summary>
    /// Looks below the trade page first and then below each of its parents, so the nearest match
    /// wins and popups beside the page are found as well. A wrong path throws instead of returning
    /// null.
    /// </summary>
    public Transform Find(int player, string path) =>
        Bench[player]
            .Do(() =>
            {
                for (var place = TradeController.Instance!.Transform; place != null; place = place.Parent)
                    if (place.Find(path) is { } found)
                        return found;
                throw new InvalidOperationException($"There is no {path}");
            });

    /// <summary>
    /// A path that does not exist throws, so false means that the object is there but hidden.
    /// </summary>
    public bool IsSeen(int player, string path) => Find(player, path).SceneObject.Active;

    public string TextOf(int player, string path) => Bench[player].Do(() => Find(player, path).GetComponentInChildren<Label>()!.Text);

    public float Gold(int player) => Bench[player].Do(() => InventoryManager.Instance.GetGold());

    public int Count(int player, int item) =>
        Bench[player].Do(() => InventoryManager.Instance.GetItems().Count(i => i.DefinitionId == item));

    /// <summary>Puts an item on the market without the screens.</summary>
    public void Offer(int player, int item, float price)
    {
        var id = Bench[player].Do(() => InventoryManager.Instance.GetItems().First(i => i.DefinitionId == item).Id);
        Await(Bench[player], () => ZenkMarketplaceService.Instance!.CreateSaleRequest(id, price));
    }

    /// <summary>
    /// Opens the sale form, which may still be inactive, and fills in the price. The offer is not
    /// sent until the test clicks the button.
    /// </summary>
    public void Sell(int player, int item, string price)
    {
        Bench[player]
            .Do(() =>
                Scenes
                    .FindFirst<CreateSaleController>(inactive: true)!
                    .Open(InventoryManager.Instance.GetItems().First(i => i.DefinitionId == item))
            );
        Bench.Run(0.3);
        Type(player, "Sell/Card/Content/Price", price);
    }

    /// <summary>Checks that a client has the same items and balance as the backend.</summary>
    public void AssertTruth(int player)
    {
        var client = Bench[player];
        // Has to be read before the reconnect, which replaces the client's state with that of the
        // backend.
        var believed = client.Do(Describe);
        Await(client, () => ZenkPlayerApi.Instance.ReconnectAsync());
        Assert.Equal(client.Do(Describe), believed);
    }

    /// <summary>
    /// Sorts the ids, so the order of the items does not count but their number does. 100.5 gold
    /// and two boxes give "100.50 401,401" where the decimal sign is a point.
    /// </summary>
    private static string Describe() =>
        $"{InventoryManager.Instance.GetGold():0.00} {string.Join(',', InventoryManager.Instance.GetItems().Select(i => i.DefinitionId).Order())}";

    public void Dispose() => Bench.Dispose();
}
