using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>Far out on a truck's crane, a van is in the picture from bumper to bumper, with the hook that carries it.</summary>
public sealed class SeesWhatItUnloads : CargoJourney
{
    private const float Reach = 8.2f, HalfAVan = 2.1f;

    private KrCargoObject van = null!;
    private TruckCraneDriver driver = null!;

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine truck = Take(Ostrin_T66_FlatbedTruck, On(0, -14));
        KrMovementComponent column = truck.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Column");
        Vector3 foot = column.Transform.Position with { Y = On(0, 0).Y };
        van = Place("Cargo_PostVan", foot + Reach * Vector3.UnitX);
        Tap(KeyCode.Tab);
        Until(() => truck.currentMachineState == KrMachineState.Function1, "the truck stands on its legs", 25);
        Pass(1);
        driver = new TruckCraneDriver(truck, Step);
        driver.Unfold();
        Check(driver.TakeUp(van), "the hook takes the van");
        CheckSight("taken");
        driver.Hoist(driver.HookPosition.Y + 2.5f); // over the truck's bed
        foreach (float way in (ReadOnlySpan<float>)[60, 120, 240])
        {
            driver.GoOver(foot + Vector3.Transform(Reach * Vector3.UnitZ, Turn.Euler(0, way, 0)));
            CheckSight($"at {way}");
        }
    }

    private void CheckSight(string where)
    {
        const float OverLevers = 0.2f;
        Pass(2);
        Picture(where);
        foreach (float end in (ReadOnlySpan<float>)[-HalfAVan, HalfAVan])
        {
            Vector3 seen = Camera.Main!.WorldToView(van.Transform.ToWorldPoint(new(0, 0, end)));
            Console.WriteLine($"{where}: {seen:0.00}");
            Check(seen is { X: > 0.1f and < 0.9f, Y: > OverLevers and < 0.8f }, $"{where}, all of the van is in the picture ({seen})");
        }
        Vector3 hook = Camera.Main!.WorldToView(driver.HookPosition);
        Check(hook is { X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f }, $"{where}, the hook is in the picture ({hook})");
    }
}
