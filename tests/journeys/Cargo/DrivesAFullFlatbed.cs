/*
 * Measures how a full deck changes the way a truck drives, on a bare ground without the usual
 * yard. `Begin` lays the ground and builds the managers, and `Play` waits for them before it
 * spawns the truck. W stays down from the first check of speed until after the bend, so strapping
 * the load is what separates the slow run from the fast one.
 */
using System.Numerics;
using Kr;
using Kr.Content;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>A flatbed that is full of strapped pallets goes through a bend at 60 km/h by the player's keys.</summary>
public sealed class DrivesAFullFlatbed : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;

    protected override void Begin()
    {
        ground = new OpenGround(-1, 18, static (_, _) => Ground);
        KrTextManager.Init(force: true);
        BuildManagers(typeof(KrCargoManager), typeof(KrLocationManager));
    }

    protected override void Play()
    {
        AwaitManagers();
        KrMachine truck = Spawn(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, new Vector3(-30, Ground, 10));
        TakeControl(truck);
        KrCargoAreaMobile deck = truck.CargoArea!;
        KrCargoObject.CargoData bricks = KrCargoManager.Instance.GetCargoData("Pallet_Bricks_01")!;
        // The deck itself ends the loop by refusing a pallet, so the count is its real capacity.
        int loaded = 0;
        while (deck.LoadFromStorage(bricks)) loaded++;
        Check(loaded == 30, $"the deck takes 30 pallets, not {loaded}");
        Press(KeyCode.W);
        Pass(5);
        Check(truck.CurrentSpeed < 15, $"with a loose load it is held back ({truck.CurrentSpeed} km/h)");
        deck.FixateCargosToggle();
        Until(() => truck.CurrentSpeed > 60, "strapped down it drives fast", 40);
        // Taken in the deck's frame, where the truck's own travel and turning cancel out. The
        // later comparison goes by index.
        Vector3[] stood = [.. deck.cargoObjects.Select(cargo => deck.Transform.ToLocalPoint(cargo!.Transform.Position))];
        float heading = truck.MainTransform!.Euler.Y;
        float lean = 1;
        Press(KeyCode.D);
        // Three seconds, frame by frame, to catch the worst lean on the way and not just the last.
        // `Up.Y` is the cosine of the tilt: 1 is upright, and 0.97 is about 14 degrees.
        for (int i = 0; i < 3 / FrameLength; i++)
        {
            Step();
            lean = MathF.Min(lean, truck.MainTransform.Up.Y);
        }
        PictureOf(truck, "bend", new Vector3(9, 4, 9), new Vector3(0, 1.5f, -3));
        Release(KeyCode.D);
        Release(KeyCode.W);
        Check(Turn.Difference(heading, truck.MainTransform.Euler.Y) > 15, "it goes through a bend");
        Check(lean > 0.97f, $"it keeps its wheels on the road ({lean})");
        for (int i = 0; i < stood.Length; i++)
            CheckNear(0, Vector3.Distance(stood[i], deck.Transform.ToLocalPoint(deck.cargoObjects[i]!.Transform.Position)), 0.001f,
                $"the way of pallet {i}");
    }
}
