/*
 * Moves a machine on a low loader, and drives long rigs along the roads. GetInto fetches tractor
 * and trailer and has Couple join them; Carry then expects the player in that tractor, and either
 * loads the rider by DriveUp and raises the ramps, or has DriveDown take it off. Tow drives a
 * route made by SetOutCarefully and starts again from the road when the rig is jammed. Enter
 * changes the current Machine, on which the keys and menus act, so the order of the Enter calls
 * matters.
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

// Machines that carry others.
public sealed partial class PlaysByHand
{
    /// <summary>Km/h with the longest trailer.</summary>
    private const float Towing = 30;

    /// <summary>Share of what a truck's driver turns the wheel.</summary>
    private const float InALightCar = 0.45f;

    private void GetInto(KrConditionCurrentMachine task)
    {
        Check(task.category == KrMachineCategory.TransportVehicle, $"a low loader is wanted, not {task.category}");
        HaveInStore(HeavyTractor); // in the dealer's yard there may be no room before the trailer
        HaveInStore(KR_SemiTrailer_HeavyDuty);
        KrMachine tractor = Take(HeavyTractor);
        string home = KrLocationManager.Instance.LastHomebase;
        // Brought to the homebase, where LastHomebase is read only after the tractor has been
        // taken.
        Bring(KR_SemiTrailer_HeavyDuty, home);
        LookFromAbove("trailer");
        Couple(tractor, Fleet.GetMachine(KR_SemiTrailer_HeavyDuty)!);
    }

    /// <summary>Drives before the trailer and backs up below its neck.</summary>
    private void Couple(KrMachine tractor, KrMachine trailer)
    {
        const float Before = 14;
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        Vector3 kingpin = trailer.GetInChildren<KrMachineCouplingPassive>()!.Transform.Position;
        // The coupling plate in the tractor's own frame, without its height. The yard driver
        // steers this part to the goal, not the tractor's middle.
        Vector3 part = tractor.MainTransform!.ToLocalPoint(plate.Transform.Position) with { Y = 0 };
        float heading = trailer.MainTransform!.Euler.Y;
        Vector3 ahead = trailer.MainTransform.Forward;
        // Comes in three stages, measured ahead of the kingpin: 18 m by the road driver, 14 m in
        // line with the trailer, then slowly back to 0.2 m with the heading kept.
        Follow((kingpin + ahead * (Before + 4)).OnMap());
        var driver = new YardDriver(tractor, Step);
        driver.TurnTo(heading);
        driver.Go(kingpin + ahead * Before, heading, part, seconds: 60);
        driver.Go(kingpin + ahead * 0.2f, heading, part, speed: 4, seconds: 60);
        // The entry toggles the coupling, so the plate must touch its trigger before it is chosen.
        Check(plate.IsTriggered, "the trailer is within reach");
        ChooseByKeys(KrText.toggleCoupling);
        Check(tractor.HasConnectedPassiveCoupling, "the trailer hangs on the tractor");
        See("coupled");
    }

    private void Carry(KrConditionTransportObject task)
    {
        // Kept before DriveUp, which puts the player into the rider; afterwards this reference
        // leads back to the tractor, from which the ramps are moved.
        KrMachine tractor = Machine;
        KrMachine trailer = tractor.ConnectedPassiveMachine!;
        if (task.direction == KrConditionTransportObject.Direction.Unload)
        {
            DriveDown(task);
            return;
        }
        DriveUp(task, trailer);
        Enter(tractor.data.machineID);
        RaiseTheRamps(trailer);
    }

    /// <summary>They would drag over the road. Somebody may talk first.</summary>
    private void RaiseTheRamps(KrMachine trailer)
    {
        const int MostTries = 6;
        KrMovementComponent ramp = trailer.machineComponents.OfType<KrMovementComponent>().First(static part => part.Name == "RampLeft");
        // Only the left ramp is watched. Near 0 it is up; six tries of 3 s are made, and any talk
        // is listened to before each of them.
        for (int i = 0; i < MostTries && ramp.state > 0.05f; i++)
        {
            Listen();
            Hold(KeyCode.UpArrow, 3);
        }
        Console.WriteLine($"ramps {ramp.state:0.00}");
    }

    private void DriveUp(KrConditionTransportObject task, KrMachine trailer)
    {
        const float Behind = 13, Beside = 12, Short = 0.5f;
        // Must come before Enter, while the keys still move the trailer's ramps.
        Hold(KeyCode.DownArrow, 8); // the ramps
        See("ramps");
        KrMachine rider = Enter(task.machineToLoad.machineID);
        LiftTheArm();
        KrMachineTransportArea deck = trailer.OwnTransportArea!;
        var crawler = new CrawlerDriver(rider, Step);
        // Half the deck and 13 m more behind its middle: a deck 12 m long gives -19.
        float begin = -deck.Object.Get<BoxCollider>()!.Size.Z / 2 - Behind;
        Vector3 from = deck.Transform.ToLocalPoint(rider.GetPosition());
        float side = MathF.Sign(from.X);
        // Goes round the trailer at a right angle: 12 m out on the side where the rider stands,
        // back along it, then in to the middle line behind the ramps.
        crawler.GoTo(deck.Transform.ToWorldPoint(new(side * Beside, 0, from.Z))); // to the street first: houses may stand beside it
        crawler.GoTo(deck.Transform.ToWorldPoint(new(side * Beside, 0, begin)));
        crawler.GoTo(deck.Transform.ToWorldPoint(new(0, 0, begin)));
        crawler.Face(trailer.MainTransform!.Euler.Y);
        LookFromAbove("before the ramps");
        // The deck keeps a place for this kind of machine. The drive aims 0.5 m short of it.
        float place = deck.transportPoints.Find(place => place.machineID == rider.data.machineID).point.position.Z;
        new LaneDriver(rider, Step, deck.Transform).Go(place - Short, 0);
        See("on the deck");
        // Attaching comes only after the rider is known to be on the deck and its arm is down.
        Check(rider.IsOnTransportArea, "it stands on the deck");
        LowerTheArm(rider);
        ChooseByKeys(KrText.attachMachine);
        Until(() => !IsOn(task), "it rides", 5);
    }

    /// <summary>So that the bucket clears kerbs.</summary>
    private void LiftTheArm()
    {
        SwitchTo(KrMachineState.Function1);
        Hold(KeyCode.UpArrow, 2);
        SwitchTo(KrMachineState.Drive);
    }

    /// <summary>So that it passes below bridges.</summary>
    private void LowerTheArm(KrMachine digger)
    {
        const float Highest = 6.5f, Seconds = 5;
        Transform elbow = digger.machineComponents.OfType<KrMovementComponent>().Single(static part => part.Name == "Stick").Transform;
        SwitchTo(KrMachineState.Function1);
        Press(KeyCode.DownArrow);
        // The key stays pressed from frame to frame until the elbow is no more than 6.5 m above
        // the digger's position, or 5 s have passed.
        for (double end = Clock.UnscaledNow + Seconds; Clock.UnscaledNow < end && IsHigh();) Step();
        Release(KeyCode.DownArrow);
        Pass(1);
        See("arm lowered");
        SwitchTo(KrMachineState.Drive);

        bool IsHigh() => elbow.Position.Y > digger.GetPosition().Y + Highest;
    }

    private void DriveDown(KrConditionTransportObject task)
    {
        // Ramps down from the tractor, then into the rider, loosen it, and back off. The rider
        // went up forwards, so S takes it down the same way.
        const float Seconds = 12;
        Hold(KeyCode.DownArrow, 8);
        Enter(task.machineToLoad.machineID);
        Pass(2);
        ChooseByKeys(KrText.detachMachine);
        Hold(KeyCode.S, Seconds);
        See("off the ramps");
    }

    /// <summary>Along the roads, as slowly as so long a rig needs it.</summary>
    private void Tow(Func<bool> isDone, Vector2 place)
    {
        const int Longest = 600, Hopeless = 3, MostRescues = 3;
        // Three rescues allow four drives in all. On the last one IsJammed stays false, so only
        // arrival, the caller's condition or the limit of 600 ends it.
        for (int i = 0; i <= MostRescues; i++)
        {
            RoadDriver road = SetOutCarefully(place);
            bool IsJammed() => i < MostRescues && road.TimesStuck >= Hopeless; // a trailer folds up when it is backed off
            Until(() =>
            {
                road.Steer();
                return isDone() || road.IsThere || IsJammed();
            }, "the rig is there", Longest);
            road.Stop();
            if (!IsJammed()) return;
            PutBackOntoTheRoad();
        }
    }

    private RoadDriver SetOutCarefully(Vector2 place)
    {
        // The route begins where the rig stands now, so after a rescue it is worked out afresh.
        Vector3 from = Machine.GetPosition();
        List<Vector3> route = [.. Layout.Shared.Network.Route(from.OnMap(), place)];
        LeaveTheRoad(route, place);
        // The sports car turns the wheel by 0.45 of what the others do; the top speed is the same
        // for both.
        float share = Machine.data.machineID == KR_SportsCar ? InALightCar : 1;
        return new RoadDriver(Machine, Step, route) { Fastest = Towing, CorrectsBy = share, See = name => See(name) };
    }
}
