/*
 * Plays the crane lessons: a truck crane sets pallets by the barrels, and a tower crane pours a
 * slab from a bucket. In both, the hook has to take its load before the mission shows the next
 * task, which then gives the place or tells when the work is done.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Journeys;

// Lessons with cranes.
public sealed partial class TakesALesson
{
    private void SetThePallets()
    {
        TruckCraneDriver crane = ReadyTheCrane();
        See("2 unfolded");
        Until(static () => Task<KrConditionCargoConnected>(), "a pallet can be taken", 20);
        KrCargoObject pallet = KrCargoManager.Instance.GetFreeCargos("Pallet_01")[0].obj!;
        Check(crane.TakeUp(pallet), "the hook takes the pallet");
        Until(static () => Task<KrConditionDeliverObjects>(), "the barrels are next", 5);
        See("3 hangs");
        // The place is read only after the pallet hangs, because the delivery task does not show
        // before.
        Vector3 barrel = Task<KrConditionDeliverObjects>()!.triggers[0].Transform.Position;
        crane.SetDown(barrel, clear: 2.4f);
        Pass(1);
        See("4 first");
        SetPieces(crane, clear: 2.4f);
        See("5 second");
    }

    private void PourFromAbove()
    {
        const float Clear = 4;
        var crane = new TowerCraneDriver(Machine, Step);
        See("2 bucket");
        KrCargoObject bucket = KrCargoManager.Instance.GetFreeCargos("ConcreteBucket01")[0].obj!;
        Check(crane.TakeUp(bucket), "the hook takes the bucket");
        Until(static () => Task<KrConditionConcrete>(), "the slab is next", 5);
        Vector3 slab = OnSite(4, 9);
        // The bucket travels 6 above the slab and comes down to 4 only when over it, which keeps
        // it higher on the way across.
        crane.Hoist(slab.Y + Clear + 2);
        crane.GoOver(slab);
        crane.Hoist(slab.Y + Clear);
        Pass(1);
        See("3 over the walls");
        ChooseByKeys(KrText.toggleConcretePouring);
        // Steps of 60 degrees go round a circle of 0.7 about the middle: i = 0 lies at (0, 0.7), i
        // = 3 opposite, and i = 6 is back at the start. Sixteen steps are the most it gets.
        for (int i = 0; i < 16 && Task<KrConditionConcrete>(); i++)
        {
            var (right, away) = MathF.SinCos(i * MathF.PI / 3);
            crane.GoOver(slab + new Vector3(right, 0, away) * 0.7f);
            if (Task<KrConditionConcrete>() is var slabTask && slabTask) Console.WriteLine($"{i}: {slabTask.Forms[0].State:0.00}");
            if (i == 1) See("4 pours");
        }
        Check(!Task<KrConditionConcrete>(), "the slab is poured");
    }
}
