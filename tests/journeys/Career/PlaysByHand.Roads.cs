/*
 * Mills, paves or rolls a lane in parallel strips. Rebuild takes a machine by kind and rank of the
 * task, lays a helper line along the road and calls WorkStrip with one sideways offset after
 * another until the task is over; once the planned strips are done, WhereMostIsLeft picks the
 * offsets. WorkStrip refills a paver if needed, backs up to the near end with the tool off and
 * works forwards. Tool and NeedsAsphalt are read from the current Machine, so they are valid only
 * after Take has put the player into one.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Roads;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

// Work on roads: strip beside strip, each from one end of the lane to the other.
public sealed partial class PlaysByHand
{
    /// <summary>Metres of a machine before and behind its tool.</summary>
    private const float LengthOfAMachine = 7;

    /// <summary>Metres by which a machine ends its way earlier where a drive leads to a house.</summary>
    private const float BeforeAHouse = 3.5f;

    /// <summary>Share of a hopper with which a paver needs new asphalt.</summary>
    private const float Empty = 0.03f;

    /// <summary>
    /// Looked up anew at each use, so it follows a change of machine.
    /// </summary>
    private static KrRoadPaveComponent Tool => Machine.GetInChildren<KrRoadPaveComponent>()!;

    private void Rebuild(KrConditionRoadWorks task)
    {
        bool isLarge = task.rank > KrMachineCategoryRank.Rank1;
        Take(task.type switch
        {
            KrConditionRoadWorks.RoadWorksType.Milling => isLarge ? Ostrin_K62_ColdPlaner : Pelgar_K20_ColdPlaner,
            KrConditionRoadWorks.RoadWorksType.Paving => isLarge ? Ostrin_P55_AsphaltPaver : Pelgar_F60_AsphaltPaver,
            _ => isLarge ? Ostrin_R44_Roller : Pelgar_R14_AsphaltCompactor,
        });
        // The box around the markers, corner to corner. Its longer horizontal side counts as the
        // length of the lane, the shorter as its width.
        Vector3 size = task.areaMarker.Aggregate(Vector3.Max) - task.areaMarker.Aggregate(Vector3.Min);
        float length = MathF.Max(size.X, size.Z), width = MathF.Min(size.X, size.Z);
        float tool = Tool.paveMarker.Max(static mark => mark.X) - Tool.paveMarker.Min(static mark => mark.X);
        // Up to 0.3 m of the width may stay out of the count, which saves a strip for a sliver.
        // With a tool of 2.5 m, a lane of 5.2 m needs 4.9 / 2.5, so 2 strips and not 3; there is
        // at least one.
        int strips = Math.Max(1, (int)MathF.Ceiling((width - 0.3f) / tool));
        Transform line = new SceneObject("Strip").Transform;
        line.SetPose(task.Road!.Transform.Position, task.Road.Transform.Rotation);
        // Strips run from negative to positive Z of the line. It is turned round when the machine
        // on the road faces the other way, or, off the road, when it stands on the positive side,
        // so that the work begins at the machine's end.
        bool beginsAhead = IsOnRoad ? Vector3.Dot(line.Forward, Machine.MainTransform!.Forward) < 0
            : line.ToLocalPoint(Machine.GetPosition()).Z > 0;
        if (beginsAhead) line.SetPose(line.Position, line.Rotation * Turn.Euler(0, 180, 0));
        for (int strip = 0; IsOn(task); strip++)
        {
            // Planned strips may be followed by twice as many repairs before the work counts as
            // failed.
            Check(strip < 3 * strips, $"the road is done, not {task.Road.State:0.00} of it");
            float edge = (width - tool) / 2;
            // Spreads the strips evenly from edge to edge. A lane of 6 m and a tool of 2.5 m give
            // an edge of 1.75 and three strips at -1.75, 0 and 1.75 m, which overlap.
            float aside = strip >= strips ? WhereMostIsLeft(task.Road, line, edge, tool)
                : strips == 1 ? 0 : edge * (2 * strip / (strips - 1f) - 1);
            WorkStrip(task, line, length / 2 + LengthOfAMachine, aside);
            Console.WriteLine($"strip {strip + 1} of {strips}: {(IsOn(task) ? task.Road.State : 1):0.00}, {Clock.Now:0} s");
        }
        line.Object.Destroy();
    }

    /// <summary>How far beside the middle a strip takes in most of what doesn't look new yet.</summary>
    private static float WhereMostIsLeft(KrRoadParent road, Transform line, float edge, float tool)
    {
        const float OverTheEdge = 0.4f, Noticeable = 0.1f;
        // Sideways positions, in the line's frame, of the road's vertices that don't have the
        // target state yet.
        float[] left = [.. Enumerable.Range(0, road.VertexState.Length).Where(i => road.VertexState[i] != road.targetState)
            .Select(i => line.ToLocalPoint(road.GetWorldPosition(i)).X)];
        // Tries offsets in steps of 0.1 m, up to 0.4 m beyond the outermost planned strip: an edge
        // of 1.75 m is searched from -2.15 to about 2.15 m.
        var asides = Enumerable.Range(0, (int)(2 * (edge + OverTheEdge) / Noticeable) + 1).Select(i => i * Noticeable - edge - OverTheEdge);
        // A vertex counts only if it lies at least 0.1 m within the tool's edge. Of equal offsets
        // the first, furthest to negative X, wins.
        return asides.MaxBy(aside => left.Count(x => MathF.Abs(x - aside) < tool / 2 - Noticeable));
    }

    /// <summary>Backs up beyond the end of the lane, and works it forwards.</summary>
    private void WorkStrip(KrConditionRoadWorks task, Transform line, float reach, float aside)
    {
        const float Near = 3;
        // Comes before the way to the strip, because filling takes the machine to the plant and
        // back.
        if (NeedsAsphalt) FillHopper();
        var driver = new LaneDriver(Machine, Step, line) { CorrectsBy = 0.5f };
        // The tool must not work while the machine backs up; it is started again at the end of the
        // lane.
        if (Tool.PavingActive) RingMenu.Choose(Tool.StopEntry(), Step);
        if (Tool.HasPrerequisiteComponents && !Tool.PrerequisitesComplied)
        {
            RingMenu.Choose(Function.Machine_ExtendPrerequisiteComponents, Step);
            Until(static () => Tool.PrerequisitesComplied, "the screed is wide", 30);
        }
        if (!IsOnRoad) ComeToTheDrive(line, reach, aside);
        GoAlong(driver, line, -reach, aside, static () => true, 150);
        Check(MathF.Abs(driver.At + reach) < Near, $"the machine backs up to the end of the lane, not only to {driver.At:0.0} m");
        if (IsOn(task)) RingMenu.Choose(Tool.StartEntry(), Step);
        See($"strip {aside:0.0}");
        Console.WriteLine($"begins {driver.Aside:0.00} m beside the line, not {aside:0.00}");
        // Ends early when the task is over or the hopper runs low. In the second case Rebuild's
        // next strip begins with a refill.
        GoAlong(driver, line, IsOnRoad ? reach : reach - BeforeAHouse, aside, () => IsOn(task) && !NeedsAsphalt, 300);
        Console.WriteLine($"ends at {driver.At:0.0} m, {driver.Aside:0.00} m beside the line, {Clock.Now:0} s");
    }

    /// <summary>A roller bends in its middle and needs a driver who looks ahead.</summary>
    private void GoAlong(LaneDriver tracks, Transform line, float along, float aside, Func<bool> goesOn, float seconds)
    {
        const float Speed = 8;
        // Tracks follow the line in its own coordinates. The other driver wants a point and
        // heading in the world, and asks when to stop instead of whether to go on, hence the
        // negation.
        if (Machine.driveType == KrMachineDriveType.Track) tracks.Go(along, aside, goesOn, seconds);
        else new YardDriver(Machine, Step).Go(line.ToWorldPoint(new(aside, 0, along)), line.Euler.Y, speed: Speed, seconds: seconds,
            isOver: () => !goesOn());
    }

    /// <summary>Along the street to where a drive leads onto the site.</summary>
    private void ComeToTheDrive(Transform line, float reach, float aside)
    {
        const float Beside = 6;
        Vector3 begin = line.ToWorldPoint(new(aside, 0, -reach));
        // Within 6 m of the strip, measured sideways, the machine needs no detour by the street.
        if (MathF.Abs(line.ToLocalPoint(Machine.GetPosition()).X - aside) < Beside) return;
        if (Machine.driveType != KrMachineDriveType.Track)
        {
            TurnIn(Mission!.Transform.ToLocalPoint(begin).X, 0);
            return;
        }
        var crawler = new CrawlerDriver(Machine, Step);
        Check(crawler.GoTo(begin, 150), "the machine is before the drive");
        crawler.Face(line.Euler.Y);
    }

    /// <summary>
    /// The mode is asked first, so a miller or roller is never searched for a hopper.
    /// </summary>
    private static bool NeedsAsphalt =>
        Tool.currentMode == KrRoadVertexState.Paved && Machine.GetInChildren<KrBulkCargoComponent>()!.FillState < Empty;

    /// <summary>The paver itself is brought below the chute: nobody else is there who could.</summary>
    private void FillHopper()
    {
        const int MostTries = 3;
        const float Full = 0.9f, Seconds = 40;
        if (Tool.PavingActive) RingMenu.Choose(Tool.StopEntry(), Step);
        KrBulkCargoComponent hopper = Machine.GetInChildren<KrBulkCargoComponent>()!;
        // Three fillings of up to 40 s each; if the hopper is still below 0.9 after them, the
        // check fails.
        for (int i = 0; hopper.FillState < Full; i++)
        {
            Check(i < MostTries, $"the hopper is full, not {hopper.FillState:0.00}");
            BringTo(Plant);
            // The middle of the hopper's bounds, taken through the world into the machine's frame,
            // since the paver is steered by its own origin.
            GoBelowTheChute(Machine.MainTransform!.ToLocalPoint(hopper.Transform.ToWorldPoint((hopper.minBounds + hopper.maxBounds) / 2)));
            Tap(KeyCode.Space);
            for (double end = Clock.UnscaledNow + Seconds; hopper.FillState < Full && Clock.UnscaledNow < end;) Step();
            Tap(KeyCode.Space);
        }
        BringTo(Mission!.location!);
    }

    /// <param name="hopper">Its middle, in the paver's own frame.</param>
    private void GoBelowTheChute(Vector3 hopper)
    {
        const float Before = 10, Room = 8, Deceleration = 3.8f, SecondsToLetGo = 0.2f;
        Parcel yard = Layout.Shared[Plant];
        Vector3 mouth = AllPlaces.Get(Plant).Chutes.First(static chute => chute.Label == "ASPHALT").Mouth;
        var crawler = new CrawlerDriver(Machine, Step);
        // Two points in a row before the mouth, 18 m and then 10 m, so that the crawler is already
        // in line when it turns to face the chute.
        crawler.GoTo(OnYard(Plant, mouth with { Z = mouth.Z - Before - Room }));
        crawler.GoTo(OnYard(Plant, mouth with { Z = mouth.Z - Before }));
        crawler.Face(Degrees(yard.Inwards));
        Transform line = new SceneObject("Way below the chute").Transform;
        line.SetPose(OnYard(Plant, mouth), Turn.Euler(0, Degrees(yard.Inwards), 0));
        var driver = new LaneDriver(Machine, Step, line);
        // The hopper, not the machine's origin, has to end below the mouth: with the hopper 2 m
        // ahead, the machine stops at -2. It goes on only while the way left is longer than the
        // way it needs to stop.
        driver.Go(-hopper.Z, 0, () => -hopper.Z - driver.At > WayToStop()); // it rolls on
        line.Object.Destroy();

        static float WayToStop()
        {
            float speed = Machine.AbsCurrentSpeed / 3.6f;
            // Way during the delay plus braking way, v²/2a. At 7.2 km/h, which is 2 m/s, that is
            // 0.4 + 0.53, about 0.93 m.
            return speed * (SecondsToLetGo + speed / (2 * Deceleration));
        }
    }
}
