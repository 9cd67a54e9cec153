/*
 * Plays the mixer's and the tractor's lessons. The mixer is filled below a chute, driven round the
 * site and backed up to the boards to pour. The tractor couples a trailer, lowers its ramps for a
 * dozer, carries it through three gates and lets it off again. ChangeTo moves the player between
 * tractor and dozer, so both are kept in variables, and the ramps move only when their task is
 * shown.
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

// Lessons with trucks.
public sealed partial class TakesALesson
{
    private void FillTheBoot()
    {
        Parcel ground = Layout.Shared["TutorialArea"];
        // First throws if the layout has no chute with this label, so a renamed chute stops the
        // lesson here.
        Chute concrete = AllPlaces.Get("TutorialArea").Chutes.First(static chute => chute.Label == "CONCRETE");
        KrMachine mixer = Machine;
        var driver = new MixerDriver(mixer, Step);
        See("2 chute");
        // The mouth is given within the parcel, so the parcel turns it into a place on the map,
        // and its level supplies the height.
        Vector3 mouth = ground.At(concrete.Mouth.X, concrete.Mouth.Z).At(ground.Level);
        driver.GoBelow(mouth, mixer.MainTransform!.Euler.Y);
        Tap(KeyCode.Space);
        Pass(2);
        See("3 fills");
        HearOut("4 boot");
        // Round the tower, past the fence, and back up to the boards from the street's side.
        Follow(new Vector2(22, -822), new(26, -846), new(6, -858), new(-12.5f, -862));
        Pass(1);
        // The truck is turned to the same heading that BackUpTo gets, so it can reverse without a
        // wide turn.
        driver.TurnTo(Heading(180));
        Check(driver.BackUpTo(OnSite(-0.6f, -12.6f), Heading(180), seconds: 90), "the truck backs up to the boards");
        See("5 at the boards");
        PourAll();
    }

    private void CarryTheDozer()
    {
        KrMachine tractor = Machine;
        var driver = new YardDriver(tractor, Step);
        See("2 trailer");
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        // S is held only below speed 2, so the tractor creeps back and rolls freely when faster;
        // the loop ends at the coupling or after 30 seconds of unscaled time.
        for (double end = Clock.UnscaledNow + 30; Clock.UnscaledNow < end && !plate.IsTriggered; Step())
            Hands.Hold(KeyCode.S, tractor.AbsCurrentSpeed < 2);
        // The loop can end with the key still down.
        Hands.Hold(KeyCode.S, false);
        driver.Stop();
        Check(plate.IsTriggered, "the trailer is within reach");
        ChooseByKeys(KrText.toggleCoupling);
        Check(tractor.HasConnectedPassiveCoupling, "the trailer hangs on the tractor");
        Until(static () => Task<KrConditionMovementComponentState>(), "the ramps are next", 5);
        MovePart(KeyCode.DownArrow);
        See("3 ramps");
        // The trailer is found through the coupling, so this has to come after the check that it
        // hangs on the tractor.
        KrMachine trailer = tractor.ConnectedPassiveMachine!;
        KrMachine dozer = ChangeTo(TREVA_Z20_Dozer, "Z20");
        Until(static () => Task<KrConditionTransportObject>(), "the dozer may go up", 5);
        Pass(2);
        DriveUp(dozer, trailer);
        ChooseByKeys(KrText.attachMachine);
        // The index counts from 0, so 1 is the mission's second part, which begins once the dozer
        // is attached.
        Until(static () => Mission!.CurrentSubmissionIndex == 1, "it rides", 5);
        Pass(1);
        See("5 rides");
        ChangeTo(tractor.data.machineID, "VX");
        Until(static () => Task<KrConditionMovementComponentState>(), "the ramps go up", 5);
        MovePart(KeyCode.UpArrow);
        foreach (Vector3 gate in (Vector3[])[OnSite(17, -10), OnSite(27, 4), OnSite(10, 16)]) Follow(gate.OnMap());
        See("6 slalom");
        Until(static () => Task<KrConditionMovementComponentState>(), "the ramps go down", 5);
        MovePart(KeyCode.DownArrow);
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        Pass(2);
        // The dozer has to be let go before S can back it down the ramps.
        ChooseByKeys(KrText.detachMachine);
        Hold(KeyCode.S, 8);
        See("7 off");
    }

    private void DriveUp(KrMachine dozer, KrMachine trailer)
    {
        KrMachineTransportArea deck = trailer.OwnTransportArea!;
        KrPoint place = deck.transportPoints.Find(place => place.machineID == dozer.data.machineID).point;
        Hold(KeyCode.UpArrow, 2); // the blade off the ground
        var driver = new LaneDriver(dozer, Step, deck.Transform);
        // The lane runs along the deck's own axes and stops half a metre short of the place kept
        // for this machine: a point at Z 3 gives 2.5.
        driver.Go(place.position.Z - 0.5f, 0);
        See("4 on the deck");
        Check(dozer.IsOnTransportArea, "it stands on the deck");
    }
}
