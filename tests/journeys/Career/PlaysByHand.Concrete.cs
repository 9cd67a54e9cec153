/*
 * Fills the boards of a concrete task by playing the game's machines. Pour picks one of three
 * ways: a bucket, a boom pump, or the chute of a mixer truck. The mixer and the pump each load at
 * the plant through FetchConcrete, which works on the machine last taken, so Take has to come
 * first. Then they move the outlet about over the form until IsOn(task) turns false, which is what
 * counts as full. The state of a form is read only while the task is on.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Work with concrete.
public sealed partial class PlaysByHand
{
    /// <summary>Metres over the ground to which a mixer's chute pours.</summary>
    private const float HighestOfAChute = 0.6f;

    /// <summary>
    /// Serves as a location ID and as a key of Layout.Shared. TakeTrain swaps the "GravelPlant"
    /// part for "Homebase", so the names must keep that beginning.
    /// </summary>
    private static string Plant => Mission!.metaData.evoStages.Contains(KrEVOStage.EVO3) ? "GravelPlantEVO3" : "GravelPlantEVO2";

    /// <summary>
    /// A bucket wins at whatever height. Otherwise a form whose middle is exactly 0.6 high still
    /// gets the chute.
    /// </summary>
    private void Pour(KrConditionConcrete task)
    {
        Vector3 middle = MiddleOf(task.Forms[0]);
        if (HasBucket) PourByBucket(task);
        else if (middle.Y > HighestOfAChute) Pump(task);
        else PourByChute(middle);
    }

    /// <summary>
    /// In the mission's own axes: X to the right, Y up, Z away from the street.
    /// </summary>
    private static Vector3 MiddleOf(KrConcreteLogicParent form) =>
        Mission!.Transform.ToLocalPoint(form.Get<MeshRenderer>()!.WorldBounds.Center);

    private void PourByChute(Vector3 middle)
    {
        Take(DROVIK_VS_C90_ConcreteMixer);
        FetchConcrete();
        // Only now, because fetching concrete may take the truck away and back. With 180 its rear
        // looks into the site.
        TurnIn(middle.X, 180);
        KrConditionConcrete task = Task<KrConditionConcrete>()!;
        foreach (var (right, ahead) in stands)
        {
            if (!IsOn(task)) break;
            var driver = new MixerDriver(Machine, Step) { See = LookRound };
            // Offsets count from the middle of the form: with the middle at 3, 10 the first stand
            // is 2.4, 9.2.
            Check(BackUp(driver, OnSite(middle.X + right, middle.Z + ahead)), "the mixer stands before the boards");
            SwingWhileItRises(driver, task);
            // A chute without an extension, or with one whose state isn't 0, goes on to the next
            // stand. Otherwise it is extended and swung once more from here.
            if (!IsOn(task) || Machine.concretePouringComponents[0].Extension is not { State: 0 }) continue;
            ChooseByKeys(KrText.toggleChuteExtension);
            Pass(4);
            SwingWhileItRises(driver, task);
        }
        float state = IsOn(task) ? task.Forms[0].State : 1; // a task that is over has no forms
        Check(!IsOn(task), $"the boards are full, not {state:0.00}");
    }

    /// <summary>From the street. Where something was in the way it goes out again, and comes back straight.</summary>
    private bool BackUp(MixerDriver driver, Vector3 stand)
    {
        const float OnStreet = 12, Beside = 0.7f;
        const int MostTries = 4;
        float right = Mission!.Transform.ToLocalPoint(stand).X, outwards = Inwards + 180;
        for (int i = 0; i < MostTries; i++)
        {
            // The first try skips this. Later ones drive 12 m further out, to have room to
            // straighten.
            if (i > 0) driver.Go(OnSite(right, -Deep - OnStreet), outwards, seconds: 30);
            driver.Go(OnSite(right, -Deep), outwards, seconds: 30);
            bool isThere = driver.BackUpTo(stand, outwards, seconds: 30);
            // Arriving isn't enough: the end the driver reports must also lie within 0.7 m
            // sideways of the wanted line.
            if (isThere && MathF.Abs(Mission.Transform.ToLocalPoint(driver.End).X - right) < Beside) return true;
        }
        return false;
    }

    /// <summary>Where the chute ends, from the middle of the boards: no single place reaches all corners.</summary>
    private static readonly (float Right, float Ahead)[] stands = [(-0.6f, -0.8f), (1.4f, -0.6f), (-1.8f, -0.6f), (0, 0.2f)];

    /// <summary>
    /// Swings the chute until the form stops rising at this stand or the task is over. The level is
    /// compared once in five swings, so that a whole sweep counts and not one angle.
    /// </summary>
    private void SwingWhileItRises(MixerDriver driver, KrConditionConcrete task)
    {
        const float Noticeable = 0.012f;
        const int Round = 5;
        // Below any real level, so the first comparison, at i = 5, can't end the loop.
        float before = -1;
        for (int i = 0; IsOn(task); i++)
        {
            float state = task.Forms[0].State;
            if (i % Round == 0 && i > 0)
            {
                Console.WriteLine($"    form {state:0.00}, {Clock.Now:0} s");
                // From 0.30 to 0.31 is too little, as 0.31 < 0.312; from 0.30 to 0.32 goes on.
                if (state < before + Noticeable) break;
                before = state;
            }
            if (i == Round) See("pours");
            // One key both starts and stops, so it is pressed only when nothing flows yet and the
            // chute is over the form.
            if (!Machine.concretePouringComponents[0].IsPouring && Machine.concretePouringComponents[0].IsOverConcrete)
                ChooseByKeys(KrText.toggleConcretePouring);
            // Gives -44, -22, 0, 22 and 44 degrees, then begins again.
            driver.SwingChute(i % Round * 22 - 44, 5);
            Pass(1);
        }
        // The loop may end in mid-pour, and the truck moves on after this.
        if (Machine.concretePouringComponents[0].IsPouring) ChooseByKeys(KrText.toggleConcretePouring);
    }

    /// <summary>Goes to the plant and back, unless the drum is full.</summary>
    private void FetchConcrete()
    {
        if (Machine.concreteGatherer!.FillState >= 0.9f) return;
        BringTo(Plant);
        FillWithConcrete();
        BringTo(Mission!.location!);
    }

    /// <summary>A long pump passes between the posts only when it comes straight.</summary>
    private void FillWithConcrete()
    {
        const float Before = 12, RunUp = 16;
        const int MostTries = 3;
        Vector3 mouth = ComeBefore("CONCRETE", Plant), inwards = Layout.Shared[Plant].Inwards.At(0);
        float heading = Degrees(Layout.Shared[Plant].Inwards);
        var driver = new MixerDriver(Machine, Step) { See = LookRound };
        bool isBelow = false;
        // A missed approach is lined up anew, since the drum fills only after the truck is known
        // to be below.
        for (int i = 0; i < MostTries && !isBelow; i++)
        {
            driver.LineUp(mouth - inwards * Before, heading, RunUp);
            isBelow = driver.GoBelow(mouth, heading, seconds: 40);
        }
        Check(isBelow, "the truck is below the chute");
        Tap(KeyCode.Space);
        Until(static () => Machine.concreteGatherer!.FillState > 0.99f, "the drum is full", 90);
    }

    /// <summary>
    /// The first is measured from the pump's own position to the middle of the form; beyond it the
    /// boom is unfolded over a roof.
    /// </summary>
    private const float HighestWithALevelBoom = 6, LengthOfTheHose = 2.1f;

    /// <summary>In the gate, so far from the middle of the boards that the last arm, which lies level, ends there.</summary>
    private void StandBeforeAHouse(KrMachine pump, Vector3 boards, float reach)
    {
        const float HalfOfTheGate = 7;
        Vector3 turret = pump.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Turret")
            .Transform.Position;
        Vector3 middle = Mission!.Transform.ToLocalPoint(boards);
        float right = Math.Clamp(middle.X, -HalfOfTheGate, HalfOfTheGate);
        // Pythagoras on the map: with reach 20, boards at X 19 and the pump held at 7, the side is
        // 12 and away is 16. The reach must not be shorter than that side.
        float away = MathF.Sqrt(reach * reach - (middle.X - right) * (middle.X - right));
        // The reach counts from the turret, so its place along the pump is taken off.
        GoOnto(right, middle.Z - away - pump.MainTransform!.ToLocalPoint(turret).Z);
        See("pump before the house");
    }

    /// <summary>The tallest, or the one before it for a company that can't have that yet.</summary>
    private static KrMachine.MachineID LongPump =>
        CanHave(DROVIK_VS_41M_ConcretePump) ? DROVIK_VS_41M_ConcretePump : Torrick_Delta_BR_ConcretePump;

    /// <summary>The pump stands in the street, and its boom reaches over the site.</summary>
    private void Pump(KrConditionConcrete task)
    {
        const int MostMoves = 40;
        const float Low = 5, FarFromAFloor = 13, Above = 15, Spare = 0.7f;
        float height = MiddleOf(task.Forms[0]).Y;
        KrMachine pump = Take(height < Low ? BR_KR_ConcretePump : LongPump);
        // Before the legs go out, because the pump itself drives to the plant.
        FetchConcrete();
        KrConcretePouringComponent outlet = pump.concretePouringComponents[0];
        MeshRenderer form = task.Forms[0].Object.Get<MeshRenderer>()!;
        // Kept from the start, so the hose can still be aimed when the task ends and its forms are
        // gone.
        Bounds slab = form.WorldBounds;
        float high = slab.Center.Y - pump.GetPosition().Y;
        bool isOverARoof = high > HighestWithALevelBoom;
        bool isOverAFloor = height < Low && !IsOnRoad;
        var driver = new PumpDriver(pump, Step);
        // Room for the hose and 1.6 more: a form 8 above the pump gives 11.7. Stand and boom must
        // use the same value, or the arm ends elsewhere.
        float lastArm = high + LengthOfTheHose + 1.6f;
        if (isOverARoof) StandBeforeAHouse(pump, slab.Center, driver.ReachOverARoof(lastArm) + Spare);
        else if (isOverAFloor) StandBeforeAHouse(pump, slab.Center, FarFromAFloor);
        else StandForLifting(Mission!.Transform.ToLocalPoint(slab.Center).X);
        SwitchTo(KrMachineState.Function1);
        Until(() => pump.isStabilized, "the pump stands on its legs", 40);
        Pass(2);
        if (isOverARoof) driver.UnfoldOverARoof(slab.Center, lastArm);
        else driver.Unfold(slab.Center, isOverAFloor ? Above : 0);
        driver.GoOver(slab.Center);
        See("hose");
        for (int i = 0; i < MostMoves && IsOn(task); i++)
        {
            // Steps of 2.4 radians, about 137 degrees, spread the points round an oval instead of
            // repeating a few. On a 10 by 5 slab, move 1 lies 2.2 to the right and 1.2 towards the
            // street.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            driver.GoOver(slab.Center + new Vector3(sin * slab.Size.X * 0.32f, 0, cos * slab.Size.Z * 0.32f), 15);
            // Moving the hose takes time in which the task may end, so it is asked again.
            if (IsOn(task) && !outlet.IsPouring && outlet.IsOverConcrete) ChooseByKeys(KrText.toggleConcretePouring);
            Pass(3);
            if (i % 5 == 0) Console.WriteLine($"hose {i}: form {(IsOn(task) ? task.Forms[0].State : 1):0.00}");
        }
        Check(!IsOn(task), "the boards are full");
    }
}
