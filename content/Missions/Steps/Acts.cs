using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;
using Line = Kr.UI.KrUIDialogueWindow.KrUIDialogueWindowDataItem;

namespace Kr.Content.Missions;

/// <summary>
/// What missions do themselves. Each kind is written once, here. Places are on the site, unless they are called east and north.
/// </summary>
internal static class Acts
{
    private const float SECONDS_BEHIND_BLACK = 2;

    /// <summary>Seconds for which a film shows its last view.</summary>
    private const float REST = 1.5f;

    private static readonly Act sendAway = Act.Of<KrActionClearSite>("Send away", static _ => { });

    /// <summary>The mentor talks: at most three bubbles, of twelve words each.</summary>
    public static Act Hedda(params KrText[] lines) => Act.Of<KrActionShowDialogue>("Hedda", dialogue =>
    {
        dialogue.useCustomHeaderID = true;
        dialogue.customHeaderID = KrText.Hedda;
        dialogue.dialogueData = Array.ConvertAll(lines, static line =>
            new Line(preTranslated: false, left: true, text: "", translationID: line.ToString()) { useCustomID = true });
    });

    /// <summary>The client writes.</summary>
    public static Act Note(KrText client, KrText text) => Act.Of<KrActionShowMessage>("Note", note =>
    {
        note.showConfirmWindow = true;
        note.preTranslated = false;
        note.customTranslationIDs = true;
        note.customHeaderID = client;
        note.customMessageID = text;
    });

    /// <summary>A line of instruction that stays until the task is done. It names one control.</summary>
    public static Act Hint(KrText text) => Act.Of<KrActionShowOverlay>("Hint", hint =>
    {
        hint.useCustomID = true;
        hint.customID = text;
    });

    /// <summary>A control on the screen pulses until the task is done, and a line tells what it is for.</summary>
    public static Act Explain(KrUIVirtualInput.InputElement control) => Act.Of<KrActionHighlightUI>("Explain", pulse =>
    {
        pulse.inputElement = control;
        pulse.showOverlayText = true;
    });

    /// <summary>Tells or shows what the task is.</summary>
    public static Act Objective(bool hasText) => Act.Of<KrActionShowObjective>("Objective", objective => objective.showText = hasText);

    /// <param name="share">Of the day, from midnight.</param>
    /// <param name="stands">The sun waits for the player.</param>
    public static Act Hour(
        float share, bool stands = false, KrMissionObjectLifespan until = KrMissionObjectLifespan.SubmissionEnd) =>
        Act.Of<KrActionSetDaytime>("Hour", day =>
        {
            day.useCustomDaytime = true;
            day.customDaytime = share;
            day.stopDaytimeChange = stands;
            day.lifespan = until;
        });

    /// <summary>For a film by day: it lights most fronts, and the sun is in no picture.</summary>
    public static Act Forenoon() => Hour(0.42f, stands: true);

    /// <summary>After a film in the evening: nobody has to drive home in the dark.</summary>
    public static Act NextMorning() => Hour(0.3f);

    /// <summary>Puts the player's own machine somewhere, or lends one for the mission.</summary>
    /// <param name="turn">Degrees; 0 looks away from the street.</param>
    /// <param name="until">When a machine that was lent goes back.</param>
    public static Act Bring(KrMachine.MachineID machine, Vector2 place, float turn, bool isLent = false, bool isEntered = false,
        KrMissionObjectLifespan until = KrMissionObjectLifespan.MissionEnd) =>
        Act.Of<KrActionSetMachine>("Bring " + machine, bring =>
        {
            bring.lifespan = until;
            bring.machineID = machine;
            bring.position = new(place.X, 0.05f, place.Y);
            bring.rotation = Turn.Euler(0, turn, 0);
            bring.rentMachine = isLent;
            bring.switchToMachine = isEntered;
        });

    /// <summary>Lends a machine that waits anywhere in the world. East and north as on the map.</summary>
    /// <param name="turn">Degrees; 0 looks north.</param>
    public static Act LendAt(KrMachine.MachineID machine, float east, float north, float turn, bool isEntered = false) =>
        Act.Of<KrActionSetMachine>("Lend " + machine, lend =>
        {
            lend.machineID = machine;
            lend.useWorldPosition = true;
            lend.position = Over(east, north, 0.1f);
            lend.rotation = Turn.Euler(0, turn, 0);
            lend.rentMachine = true;
            lend.switchToMachine = isEntered;
        });

    /// <summary>The same at one of the places for machines at a location.</summary>
    public static Act BringTo(string location, KrMachine.MachineID machine, bool isLent = false, bool isEntered = false) =>
        Act.Of<KrActionSetMachine>("Bring " + machine, bring =>
        {
            bring.setMachineMethod = KrActionSetMachine.SetMachineMethod.Location;
            bring.locationID = location;
            bring.machineID = machine;
            bring.rentMachine = isLent;
            bring.switchToMachine = isEntered;
        });

    /// <summary>Poses a part of a machine, for example its boom.</summary>
    public static Act Pose(KrMachine.MachineID machine, int part, float state) => Act.Of<KrActionSetMovementComponentState>("Pose", pose =>
    {
        pose.part.machineID = machine;
        pose.part.componentID = part;
        pose.movementState = state;
    });

    /// <summary>Things that are part of the site for the rest of the mission, as if the crew had put them there.</summary>
    public static Act Stand(params Piece[] things) =>
        Act.Of<KrActionLoadObject>("Stand", load => Put(load, things));

    /// <summary>The client's cargo, to be worked with.</summary>
    public static Act Lay(params Piece[] things) => Act.Of<KrActionLoadObject>("Lay", load =>
    {
        load.dynamicObjects = true;
        Put(load, things);
    });

    /// <summary>The same anywhere in the world.</summary>
    public static Act LayOut(params Piece[] things) => Act.Of<KrActionLoadObject>("Lay out", load =>
    {
        load.dynamicObjects = true;
        load.useWorldPosition = true;
        Put(load, things);
    });

    /// <summary>
    /// A prop that is drawn round the site's middle with the street towards +z, as a <see cref="MissionPlan.Result"/> is. Its name for
    /// <see cref="Remove"/> is followed by " 0".
    /// </summary>
    public static Act Show(string mission, string prop, bool isSolid = true) =>
        Put(mission, prop, isSolid, (Vector3.Zero, World.Sites.SiteLooks.TOWARDS_STREET));

    /// <summary>A sign over a place of the site while somebody speaks of it. What stands there may be taken away soon.</summary>
    public static Act PointOut(Vector3 place) => Act.Of<KrActionShowWorldIndicator>("Point out", mark =>
    {
        mark.position = place;
        mark.autoClose = true;
        mark.autoCloseTimer = 8;
    });

    /// <summary>Lays the site flat.</summary>
    public static Act Flat() => Act.Of<KrActionResetTerrain>("Flat", static _ => { });

    /// <summary>Takes fence, cabins and dug earth away for good: the site looks as it will stay.</summary>
    public static Act TidyUp() => Act.Of<KrActionTidyUp>("Tidy up", static _ => { });

    /// <summary>A site that another mission has finished looks from now on as this one leaves it.</summary>
    public static Act LeaveBehind(string site, string other) => Act.Of<KrActionLeaveBehind>("Leave behind", leave =>
    {
        leave.siteID = site;
        leave.otherMissionID = other;
    });

    /// <summary>A machine tips its bucket, and sand falls out of it, while the acts behind this one run.</summary>
    /// <param name="after">Seconds until it tips.</param>
    /// <param name="full">Where the bucket stands on its way until then, and <paramref name="tipped"/> afterwards.</param>
    public static Act Pour(KrMachine.MachineID machine, float seconds, float after, int bucket, float full, float tipped) =>
        Act.Of<KrActionPour>("Pour", pour =>
        {
            pour.machineID = machine;
            pour.seconds = seconds;
            pour.after = after;
            pour.bucketID = bucket;
            pour.full = full;
            pour.tipped = tipped;
        });

    /// <summary>Sends machines away that stand on the site.</summary>
    public static Act SendAway() => sendAway;

    /// <summary>Lets machines that were sent away stand inside the fence again, where they aren't in the way of what comes next.</summary>
    public static Act CallBack() => Act.Of<KrActionCallBack>("Call back", static _ => { });

    /// <summary>Takes away what the mission has put there under these names.</summary>
    public static Act Remove(params string[] names) => Act.Of<KrActionDeleteObjects>("Remove", remove => remove.guids = [.. names]);

    /// <summary>Takes away what <see cref="MissionPlan.Stages"/> has put there: the finished building would show it at its edges.</summary>
    public static Act ClearStages() => Act.Of<KrActionDeleteObjects>("Clear stages", static remove => remove.clearsStages = true);

    /// <summary>Takes away pieces that the player has set into their places: the crew has built them in.</summary>
    public static Act UseUp(string cargo, int pieces) => Remove([.. Enumerable.Range(0, pieces).Select(i => $"{cargo} {i}")]);

    /// <summary>The same for all pieces of a step.</summary>
    public static Act UseUp(World.Sites.Slot[] pieces) => Remove([.. pieces.GroupBy(static piece => piece.Cargo)
        .SelectMany(static same => same.Select((_, i) => $"{same.Key} {i}"))]);

    /// <summary>Props of the mission's own, see <see cref="MissionPlan.Props"/>.</summary>
    /// <param name="areSolid">Otherwise everything goes through them.</param>
    /// <param name="places">From the site's middle, and the turn of each in degrees.</param>
    public static Act Put(string mission, string prop, bool areSolid, params (Vector3 Place, float Turn)[] places) =>
        Put(mission, prop, areSolid, isOnSite: true, places);

    /// <summary>The same anywhere in the world, for a mission without a site. Everything goes through it.</summary>
    public static Act PutInWorld(string mission, string prop, Vector3 place, float turn) =>
        Put(mission, prop, areSolid: false, isOnSite: false, [(place, turn)]);

    private static Act Put(string mission, string prop, bool areSolid, bool isOnSite, (Vector3 Place, float Turn)[] places) =>
        Act.Of<KrActionLoadObject>("Put " + prop, load =>
        {
            load.lifespan = KrMissionObjectLifespan.MissionEnd;
            load.useWorldPosition = !isOnSite;
            load.removeColliders = !areSolid;
            load.templatePaths = [.. places.Select(_ => MissionPlan.PathOfProp(mission, prop))];
            load.guids = [.. places.Select((_, i) => $"{prop} {i}")];
            load.positions = [.. places.Select(static place => place.Place)];
            load.rotations = [.. places.Select(static place => Turn.Euler(0, place.Turn, 0))];
        });

    private static void Put(KrActionLoadObject load, Piece[] things)
    {
        load.lifespan = KrMissionObjectLifespan.MissionEnd;
        load.templatePaths = [.. things.Select(static thing => "Cargo/" + thing.Cargo)];
        load.guids = [.. things.Select(static thing => thing.Name)];
        load.positions = [.. things.Select(static thing => thing.Place)];
        load.rotations = [.. things.Select(static thing => Turn.Euler(0, thing.Turn, 0))];
    }

    /// <summary>The crew gives the ground another height.</summary>
    public static Act Shape(Patch patch, GroundType material = GroundType.SOIL) =>
        Act.Of<KrActionModifyTerrain>("Shape", shape => shape.targetGroundType = material, patch);

    public static Act Shape(Patch[] patches) => Act.Of<KrActionModifyTerrain>("Shape", static _ => { }, patches);

    /// <summary>Presses the ground below a floor or a road: otherwise clods and stones would show through it.</summary>
    public static Act Firm(Patch area) => Act.Of<KrActionModifyTerrain>("Firm", firm =>
    {
        firm.modifyType = KrActionModifyTerrain.ModifyType.States;
        firm.terrainDataState = TerrainDataState.COMPACTED;
    }, area);

    /// <summary>What the crew has put up throws its shadow in the picture of the distant land, too.</summary>
    public static Act Shadows() => Act.Of<KrActionRebakeLightmap>("Shadows", static _ => { });

    /// <summary>All that can be used shows in colour.</summary>
    public static Act Sight() => Act.Of<KrActionSetConstructionSight>("Sight", static _ => { });

    /// <summary>Fills a machine's bed or drum; 0 empties it.</summary>
    public static Act Fill(KrMachine.MachineID machine, float share) => Act.Of<KrActionSetMachineFill>("Fill", fill =>
    {
        fill.holders.machineID = machine;
        fill.fillValue = share;
    });

    /// <summary>Flies the camera. Each point is where it is and what it looks at, in the world.</summary>
    public static Act Fly(float seconds, params (Vector3 From, Vector3 At)[] way) => Fly(seconds, isOnSite: false, way);

    /// <summary>The same with places on the site.</summary>
    public static Act FlyOnSite(float seconds, params (Vector3 From, Vector3 At)[] way) => Fly(seconds, isOnSite: true, way);

    /// <summary>Comes in over the street: this is where the work is.</summary>
    public static Act FlyIn()
    {
        const float Seconds = 5;
        Vector3 middle = new(0, 0.5f, 0);
        return FlyOnSite(Seconds, (new(-18, 20, -38), middle), (new(-14, 11, -24), middle), (new(-7, 5, -14), middle));
    }

    /// <summary>Flies over places on the site to the best view of what was built, which rests for a moment.</summary>
    public static Act FlyTo(LastView last, float seconds, params (Vector3 From, Vector3 At)[] way) =>
        Fly(seconds, isOnSite: true, [.. way, (last.Eye, last.Target)], last.Lens, REST);

    /// <summary>The same with places in the world, where the mission has no site.</summary>
    public static Act FlyToInWorld(LastView last, float seconds, params (Vector3 From, Vector3 At)[] way) =>
        Fly(seconds, isOnSite: false, [.. way, (last.Eye, last.Target)], last.Lens, REST);

    /// <summary>
    /// Comes round what was built and ends on its best view. The way is found backwards from there: it begins farther away and higher, and
    /// looks at the same thing all the time.
    /// </summary>
    /// <param name="turn">Degrees round what is looked at from which it comes: positive from the right, as seen at the end.</param>
    /// <param name="farther">How many times as far away it begins.</param>
    /// <param name="higher">Metres.</param>
    public static Act FlyRound(LastView last, float turn = 40, float farther = 2, float higher = 3, float seconds = 8)
    {
        Vector3 away = last.Eye - last.Target;
        return FlyTo(last, seconds, From(1), From(0.67f), From(0.33f));

        (Vector3, Vector3) From(float share) => (last.Target + new Vector3(0, higher * share * share, 0)
            + Vector3.Transform(away, Turn.Euler(0, -turn * share, 0)) * float.Lerp(1, farther, share * share), last.Target);
    }

    /// <summary>Comes in between the houses of a street that is the site.</summary>
    public static Act FlyDownTheStreet()
    {
        const float Seconds = 5;
        return FlyOnSite(Seconds, (new(-38, 15, -3), new(-4, 0, 0)), (new(-27, 9, -3.5f), new(0, 0, 0)),
            (new(-17, 5, -4), new(2, 0.5f, 0)));
    }

    private static Act Fly(float seconds, bool isOnSite, (Vector3 From, Vector3 At)[] way, float lens = LastView.USUAL_LENS,
        float rest = 0) => new("Fly", place =>
    {
        KrSpline path = Curve(place, "Path", [.. way.Select(static point => point.From)]);
        KrSpline target = Curve(place, "Target", [.. way.Select(static point => point.At)]);
        return place.Add<KrActionCameraMovement>(flight =>
        {
            flight.useWorldSpace = !isOnSite;
            flight.animationTime = seconds;
            flight.postWaitTime = rest;
            flight.fov = lens;
            flight.sType = KrCameraMovementSmoothType.EaseInOutSine;
            flight.cameraSpline = path;
            flight.cameraTargetSpline = target;
        });
    });

    /// <summary>A place over the ground. East and north as on the map.</summary>
    public static Vector3 Over(float east, float north, float height) =>
        Layout.Shared.Ground.On(new(east, north)) + new Vector3(0, height, 0);

    /// <summary>The view goes black while the acts behind this one change the world.</summary>
    public static Act Black() => Act.Of<KrActionFadeToBlack>("Black", static black =>
    {
        black.useCustomKey = true;
        black.customKey = KrText.AWhileLater;
        black.playTransmisionSound = true;
    });

    public static Act Pause(float seconds = SECONDS_BEHIND_BLACK) =>
        Act.Of<KrActionWaitForSeconds>("Pause", pause => pause.postDelay = seconds);

    public static Act Music(string piece) => Act.Of<KrActionPlayMusic>("Music", music => music.clip = piece);

    /// <summary>
    /// One show from all these places in the world. The sky is dark after 3 s, and the first stars burst after 6, 100 m up. The clock has
    /// to run for it.
    /// </summary>
    public static Act Fireworks(params Vector3[] places) => Act.Of<KrActionFireworks>("Fireworks", works =>
    {
        works.position = places[0];
        works.morePositions = places[1..];
    });

    public static Act Film(string location) => Act.Of<KrActionLocationCutScene>("Film", film => film.locationUID = location);

    private static KrSpline Curve(SceneObject parent, string name, Vector3[] points) =>
        new SceneObject(name, parent).Add<KrSpline>(spline => spline.points = points);
}
