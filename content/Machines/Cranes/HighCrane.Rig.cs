/*
 * Turns the parts of the model into a working machine. BuildTemplate gives bodies to foot, tower
 * and trolley, lets the tower swing and the trolley slide, hangs the hook on a winch and then ties
 * in ballast, searchlight and cameras. Parts are looked up by the names BuildModel gave them, so a
 * name has to be changed in both places.
 */
using Kr.Localization;

namespace Kr.Content.Machines;

// How tall tower cranes turn, run out their trolley and lift. Masses and forces are those of one of 38 tonnes.
internal abstract partial class HighCrane
{
    /// <summary>
    /// The body masses below, 26 + 11 + 0.5, come to 37.5 and belong to this weight; change them
    /// together.
    /// </summary>
    private const float UsualTonnes = 38;

    /// <summary>Metres per second at the end of the jib.</summary>
    private const float FastestTip = 4;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

    public override KrMachineType Type => KrMachineType.Stationary;

    /// <summary>Its jib turns over its neighbours' heads.</summary>
    public override Bounds Footprint => OnGround(Design.Base, -Design.Base, Design.Jib + Beam + Design.Peak, Design.Base);

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        rig.AddBody("Foot", KrLayer.M_Body, 26);
        rig.AddBody("Tower", KrLayer.M_CompIgnore, 11);
        KrMovementComponent tower = rig.Swings("Tower", 10, part =>
        {
            part.Swing();
            // Speed at the tip divided by the radius gives the angular speed: 4 / 45 = 0.089 for
            // the S81, 4 / 58 = 0.069 for the S150.
            part.maxSpeed = FastestTip / (float)Design.Reach;
            part.speedIncrease = part.maxSpeed * 0.4f;
            part.speedDecrease = part.maxSpeed;
        });
        rig.AddBody("Trolley", KrLayer.M_CompIgnore, 0.5f);
        // The way ends 1.4 before the tip: 45 - 1.4 - 3.15 = 40.45 for the S81. What is x in the
        // model is z here.
        KrMovementComponent trolley = rig.Slides("Trolley", 11, Vector3.UnitZ, (float)(Design.Reach - 1.4 - NearestTrolley), part =>
        {
            part.Stick();
            part.BeginsOnTheJib();
            part.maxSpeed = 1.8f;
            part.speedIncrease = 0.8f;
            part.speedDecrease = 1.6f;
            part.limitLerpRange = 0.03f;
            part.checkLongInput = true; // a long way goes faster
            part.longInputLerpRangeMultiplyer = 1;
        });
        // The hook's job has to come first in the row, since its height goes to the winch; an
        // empty list would throw here.
        int height = (int)Row.Jobs[0].workingHeight;
        KrHookComponent hook = rig.AddHook(new Hooks.Winch(Design.Lifts, height, Longest: (float)Design.Jib - 1, Speed: 1.7f)
        {
            Apart = 0.44f, Shortest = 1.9f, Size = 1.3f,
        }, 20);
        if (HasTravellingBallast) AddBallast(rig, trolley);
        rig["Searchlight"].Add<KrLookAtComponent>(light =>
        {
            light.machineState = KrMachineState.Function1;
            light.componentOrder = 72;
            light.targetObject = rig["Hook"].Transform;
        });
        rig.HurriesTo(hook, tower, trolley);
        AddLooks(rig);
        return rig.Finish<KrStationary>(KrMachineDriveType.Stationary, rig["Foot"],
            machine => machine.transformChains = rig.Chain("Tower", "Trolley"));
    }

    private static void AddBallast(Rigging rig, KrMovementComponent trolley)
    {
        SceneObject ballast = rig["Ballast"];
        Vector3 near = ballast.Transform.LocalPosition;
        ballast.Add<KrMeshMovement>(runs =>
        {
            runs.machineState = KrMachineState.Function1;
            runs.componentOrder = 72;
            runs.targetComponent = trolley;
            runs.startPosition = Place("Ballast near", near);
            runs.endPosition = Place("Ballast far", near - new Vector3(0, 0, (float)BallastWay));
        });

        Transform Place(string name, Vector3 at)
        {
            // The markers hang on the ballast's parent: as its children they would move along with
            // it, and near is counted from that parent, too.
            Transform place = new SceneObject(name, ballast.Parent).Transform;
            place.LocalPosition = at;
            return place;
        }
    }

    /// <summary>Beside the load, over the site, and down from the cab.</summary>
    private void AddLooks(Rigging rig)
    {
        rig.LookAtHook(13, aside: 70).defaultForState = true;
        rig.LetGiveWay("Tower"); // the jib is often before the load
        rig["Hook"].Add<KrHookInSight>(static hook => hook.machineState = KrMachineState.Function1);
        rig.LookAtWork((float)Design.Reach * 1.15f, fromSide: 60, tilt: 22).defaultForState = false;
        rig.LookAroundLift("View", (float)(Design.Reach + Design.Jib));
        rig.LookOut(KrMachineState.Function1, rig["Tower"], tilt: 32, leans: 0.2f);
    }
}
