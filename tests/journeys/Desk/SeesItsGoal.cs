using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Whoever brings a load somewhere with a tower crane sees that place, also through an old tree.</summary>
public sealed class SeesItsGoal : CargoJourney
{
    /// <summary>Of the piece at the goal, beside what is seen of it without the tree.</summary>
    private const float Enough = 0.7f;

    /// <summary>Metres over the ground at which the look to the goal passes the middle of the tree.</summary>
    private const float InCrown = 6;

    public override bool IsLong => true;

    protected override void Play()
    {
        TakeTheSeat();
        KrCargoObject load = Place("Pallet_Bricks_01", On(8, -14));
        KrMachine crane = Take(KrMachine.MachineID.BR_S10_TowerCrane, On(-6, -14));
        var driver = new TowerCraneDriver(crane, Step);
        Check(driver.TakeUp(load), "the hook takes the load");
        driver.Hoist(On(0, 0).Y + 5);
        Pass(2);
        Transform view = Camera.Main!.Transform;
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        Vector3 aside = 3 * Vector3.Normalize(view.Forward with { Y = 0 }) - 9 * view.Right;
        Vector3 goal = (hook.Transform.Position + aside) with { Y = On(0, 0).Y };
        KrCargoObject piece = Place("Pallet_Bricks_01", goal);
        hook.GoalOfLoad = goal;
        Pass(3);
        float whole = ShareOfPicture(piece.Object, "free");
        Vector3 toEye = view.Position - goal;
        Resources.Create("MissionProps/EVOIII_Residential_50x25_01/Old lime", goal + toEye with { Y = 0 } * (InCrown / toEye.Y),
            Quaternion.Identity);
        Pass(3);
        float seen = ShareOfPicture(piece.Object, "behind a tree") / whole;
        Console.WriteLine($"{seen:0%} of the goal is seen");
        Check(seen > Enough, $"the goal is seen, not {seen:0%} of it");
    }
}
