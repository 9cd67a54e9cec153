namespace Kr.Content.Machines;

/// <summary>Makes a machine's lamps work: their places come with its model.</summary>
internal static class Lamps
{
    /// <summary>Lamps of one part that shine the same way light the ground together.</summary>
    private sealed class Beam(SceneObject part, Vector3 way, bool isWorkLamp)
    {
        public readonly SceneObject Part = part;
        public readonly bool IsWorkLamp = isWorkLamp;
        public readonly List<Vector3> Places = [];

        public bool Takes(SceneObject other, Vector3 towards, bool isWork) =>
            other == Part && isWork == IsWorkLamp && Vector3.Dot(way, towards) > 0.7f;

        /// <summary>Stands a little in front, so that the machine's own nose throws no shadow. Work lamps look down to the work.</summary>
        public Lamp Create()
        {
            var holder = new SceneObject("Beam", Part);
            holder.Transform.SetLocalPose(Places.Aggregate(Vector3.Add) / Places.Count + way * 0.5f,
                Turn.Look(way) * Turn.Euler(IsWorkLamp ? 24 : 5, 0, 0));
            return holder.Add<Lamp>(lamp =>
            {
                lamp.Enabled = false;
                lamp.Strength = (IsWorkLamp ? 60 : 110) * Places.Count;
                lamp.Range = IsWorkLamp ? 30 : 55;
                lamp.Cone = IsWorkLamp ? 55 : 34;
                lamp.ThrowsShadows = !IsWorkLamp;
            });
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
                if (kind is not (LampKind.Head or LampKind.Work)) continue;
                Vector3 way = spot.Transform.LocalRotation.Forward();
                Beam? beam = beams.Find(b => b.Takes(part, way, kind == LampKind.Work));
                if (beam is null) beams.Add(beam = new(part, way, kind == LampKind.Work));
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
