namespace Kr.Content.Machines;

/// <summary>Makes a machine's lamps work: their places come with its model.</summary>
internal static class Lamps
{
    /// <summary>What a kind of lamp throws on the ground.</summary>
    /// <param name="Strength">Of each single lamp.</param>
    /// <param name="Down">Degrees by which it looks down.</param>
    private sealed record Shine(float Strength, float Range, float Cone, float Down);

    private static readonly Dictionary<LampKind, Shine> shines = new()
    {
        [LampKind.Head] = new(110, 55, 34, 5),
        [LampKind.Work] = new(60, 30, 55, 24),
        [LampKind.Tail] = new(2.5f, 7, 75, 55),
    };

    private static readonly Color tailRed = new(1, 0.1f, 0.06f);

    /// <summary>Lamps of one part that shine the same way light the ground together.</summary>
    private sealed class Beam(SceneObject part, Vector3 way, LampKind kind)
    {
        /// <summary>Metres by which lamps of one row lie higher and lower.</summary>
        private const float Row = 0.5f;

        public readonly List<Vector3> Places = [];

        public bool Takes(SceneObject otherPart, Vector3 otherWay, LampKind otherKind) =>
            otherPart == part && otherKind == kind && Vector3.Dot(way, otherWay) > 0.7f;

        /// <summary>Work lamps look down to the work.</summary>
        public Lamp Create()
        {
            Shine shine = shines[kind];
            var holder = new SceneObject("Beam", part);
            holder.Transform.SetLocalPose(Source(), Turn.Look(way) * Turn.Euler(shine.Down, 0, 0));
            return holder.Add<Lamp>(lamp =>
            {
                lamp.Enabled = false;
                lamp.Strength = shine.Strength * Places.Count;
                lamp.Range = shine.Range;
                lamp.Cone = shine.Cone;
                lamp.ThrowsShadows = kind == LampKind.Head;
                if (kind == LampKind.Tail) lamp.Color = tailRed;
            });
        }

        /// <summary>
        /// A little before the middle of their row, so that the machine's own nose throws no shadow. Excavators have another lamp lower
        /// down beyond their boom: the middle of all would lie close to it and burn its paint, so the highest lamp shines for them.
        /// </summary>
        private Vector3 Source()
        {
            Vector3 highest = Places.MaxBy(static place => place.Y);
            return kind == LampKind.Work && Places.Exists(place => place.Y < highest.Y - Row)
                ? highest
                : Places.Aggregate(Vector3.Add) / Places.Count + way * 0.5f;
        }
    }

    public static void AddLamps(this Rigging rig, SceneObject main)
    {
        var places = new Dictionary<LampKind, List<SceneObject>>();
        var beams = new List<Beam>();
        var glasses = new List<MeshRenderer>();
        foreach (SceneObject part in rig.Model.Parts)
            foreach (SceneObject spot in SpotsOf(part))
            {
                LampKind kind = Enum.Parse<LampKind>(spot.Name[..^"Lamp".Length]);
                if (!places.TryGetValue(kind, out List<SceneObject>? list)) places[kind] = list = [];
                list.Add(spot);
                if (part.Get<MeshRenderer>() is { } glass && !glasses.Contains(glass)) glasses.Add(glass);
                if (!shines.ContainsKey(kind)) continue;
                Vector3 way = spot.Transform.LocalRotation.Forward();
                Beam? beam = beams.Find(b => b.Takes(part, way, kind));
                if (beam is null) beams.Add(beam = new(part, way, kind));
                beam.Places.Add(spot.Transform.LocalPosition);
            }
        if (places.Count == 0) return;
        new SceneObject("Lamps", main).Add<KrLightsWrapperComponent>(lamps =>
        {
            lamps.machineState = KrMachineState.Active;
            lamps.backupLightsAdditionalmachineState = KrMachineState.Function1;
            lamps.componentUID = 900;
            lamps.renderers = [.. glasses];
            lamps.beams = [.. beams.Select(static b => b.Create())];
            lamps.headlightPosition = [.. All(LampKind.Head), .. All(LampKind.Work)];
            lamps.taillightPosition = All(LampKind.Tail);
            lamps.brakeLightPosition = All(LampKind.Brake);
            lamps.backupLightPosition = All(LampKind.Backup);
            lamps.rotatingLightPosition = All(LampKind.Beacon);
            lamps.specialLightPosition = All(LampKind.Crane);
            lamps.specialLightMachineState = KrMachineState.Function1;
            lamps.indicatorLeftPosition = All(LampKind.IndicatorLeft);
            lamps.indicatorRightPosition = All(LampKind.IndicatorRight);
            lamps.indicatorLeftRedPosition = All(LampKind.IndicatorLeftRed);
            lamps.indicatorRightRedPosition = All(LampKind.IndicatorRightRed);
        });

        SceneObject[] All(LampKind kind) => places.TryGetValue(kind, out List<SceneObject>? list) ? [.. list] : [];
    }

    private static IEnumerable<SceneObject> SpotsOf(SceneObject part)
    {
        for (int i = 0; i < part.Transform.ChildCount; i++)
        {
            SceneObject child = part.Transform.GetChild(i).Object;
            if (child.Name.EndsWith("Lamp") && child.Get<MeshRenderer>() == null) yield return child;
        }
    }

    private static Vector3 Forward(this Quaternion turn) => Vector3.Transform(Vector3.UnitZ, turn);
}
