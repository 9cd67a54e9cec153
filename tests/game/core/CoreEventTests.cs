/*
 * Tests the typed events of the game: the order of their handlers, what happens when handlers
 * fail, change the subscriptions or belong to destroyed objects, and how arguments are built from
 * loose values. Handlers A, B and C add their letters to told, so the list shows who was called
 * and in which order. xUnit makes a new instance for each test, so opened starts without handlers
 * and told starts empty. Tests that expect or rule out log messages hold a RecordedLog while the
 * event fires.
 */
using System.Reflection;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.MachineSystem;
using Kr.UI;

namespace Game.Tests;

public class CoreEventTests
{
    private KrEvent<KrMapToggleArgs> opened = new("Opened");
    private readonly List<string> told = [];

    private void A(KrMapToggleArgs args) => told.Add("A");

    private void B(KrMapToggleArgs args) => told.Add("B");

    private void C(KrMapToggleArgs args) => told.Add("C");

    private void Fails(KrMapToggleArgs args) => throw new InvalidOperationException("no map");

    [Fact]
    public void Handlers_are_called_by_priority_and_then_in_their_order()
    {
        opened.Subscribe(A);
        opened.Subscribe(B, 5);
        opened += C;
        opened.Subscribe(A, 9); // is subscribed already
        opened.Fire(this, new(true));
        // B comes first through its priority 5; A and C share the default and keep their order.
        // Had the second subscription of A with 9 counted, A would lead.
        Assert.Equal(["B", "A", "C"], told);

        opened -= A;
        // Removing a handler that is already gone does no harm.
        opened.Unsubscribe(A);
        opened.Fire(this, new(true));
        Assert.Equal(["B", "A", "C", "B", "C"], told);
    }

    private sealed class Listener : Component
    {
        public int Heard;

        public void Hear(KrMapToggleArgs args) => Heard++;
    }

    [Fact]
    public void A_destroyed_object_that_never_unsubscribed_is_forgotten_with_the_next_subscription()
    {
        Listener gone = new SceneObject("gone").Add<Listener>(), live = new SceneObject("live").Add<Listener>();
        opened += gone.Hear;
        opened += live.Hear;
        gone.Object.DestroyNow();
        opened += A;
        // Asked before the next Fire, so it is the subscription of A that has dropped the dead
        // listener, not the firing.
        Assert.False(opened.IsSubscribed(gone.Hear));
        opened.Fire(this, new(true));
        Assert.Equal((0, 1), (gone.Heard, live.Heard));
        live.Object.DestroyNow();
    }

    [Fact]
    public void A_failing_handler_is_logged_and_the_others_are_called()
    {
        using var log = new RecordedLog();
        var sender = new SceneObject("map");
        opened += A;
        opened += Fails;
        opened += C;

        opened.Fire(sender, new(true));

        Assert.Equal(["A", "C"], told);
        LogMessage error = Assert.Single(log.Messages);
        // The log names the handler by type and method, followed by the message of the exception.
        Assert.StartsWith("Error while calling event handler: Game.Tests.CoreEventTests.Fails\nno map", error.Text);
        Assert.Same(sender, error.Context);
        sender.DestroyNow();
    }

    [Fact]
    public void Changes_made_by_a_handler_count_from_the_next_firing_on()
    {
        opened += Change;
        opened += A;
        opened.Fire(null, new(true));
        // The firing goes on with the handlers it started with: A is still called although Change
        // has just removed it, and B has to wait.
        Assert.Equal(["A"], told);

        opened.Fire(null, new(true));
        Assert.Equal(["A", "B"], told);

        void Change(KrMapToggleArgs args)
        {
            opened -= A;
            opened -= Change;
            opened += B;
        }
    }

    [Theory]
    [InlineData("5 kg", true, "")]
    [InlineData(5, true, "Type mismatch at parameter index 0")]
    [InlineData("5 kg", null, "Type mismatch: The Event wants parameters of type: System.Boolean,System.String")]
    public void Arguments_can_be_made_from_values(object id, bool? stored, string problem)
    {
        using var log = new RecordedLog();
        var changed = new KrEvent<KrCargoStoredArgs>("Changed");
        changed += args => told.Add($"{args.sender} {args.stored} {args.cargoID}");

        // The event wants stored first and then cargoID; the sender is passed apart from them. A
        // number as id is put first, where a bool belongs, and a missing stored leaves one value
        // for two parameters.
        changed.Fire("store", stored is null ? [id] : id is string ? [stored, id] : [id, stored]);

        Assert.Equal(problem == "" ? ["store True 5 kg"] : [], told);
        Assert.Equal(problem != "", log.Errors.Any(e => e.Contains(problem)));
    }

    [Fact]
    public void Every_event_of_the_game_knows_its_arguments()
    {
        using var log = new RecordedLog();
        FieldInfo[] fields = typeof(KrEvents).GetFields();
        // Adding or removing a public field of KrEvents means changing this number too.
        Assert.Equal(43, fields.Length);
        foreach (KrEvent known in fields.Select(f => (KrEvent)f.GetValue(null)!))
        {
            var remade = (KrEvent)Activator.CreateInstance(known.GetType(), known.eventName)!;
            int[] places =
                [.. remade.eventArgumentsType.GetFields().Select(f => f.GetCustomAttribute<KrEventParameter>()?.index ?? -1).Order()];
            // A field without the attribute counts as -1. The sorted places must therefore be -1,
            // 0, 1 and so on: exactly one unmarked field, and parameter indices without gap or
            // repeat.
            Assert.Equal(Enumerable.Range(-1, places.Length), places);
        }
        Assert.Empty(log.Messages);
    }

    [Fact]
    public void Context_menu_arguments_name_only_what_was_chosen()
    {
        var cargo = new KrContextMenuArgs("beam", KrUIContextMenu.ContextMenuFunction.Cargo_Load);
        Assert.Equal((KrLocationType.Undefined, KrMachine.MachineID.Undefined, "beam"),
            (cargo.locationType, cargo.machineID, cargo.cargoID));
        var place = new KrContextMenuArgs(KrLocationType.Bank, KrEVOStage.EVO2, KrUIContextMenu.ContextMenuFunction.Location_OpenLocation);
        // What was not chosen is an empty text or Undefined, not null.
        Assert.Equal((KrLocationType.Bank, KrEVOStage.EVO2, ""), (place.locationType, place.evoStage, place.cargoID));
    }
}
