using Kr.Roads;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.VisualFx;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

/// <summary>Gives machines what works a road: screed, milling drum and rollers, with hopper and conveyor.</summary>
internal static class RoadTools
{
    private const int ToolOrder = 45;

    /// <summary>Metres from one cleat of a belt to the next, and those that the belt runs in a second.</summary>
    private const float CleatsApart = 0.25f, BeltSpeed = 2.5f;

    /// <summary>Metres by which a tool works beyond its sides. Nobody steers so well that not a hand's breadth is left beside it.</summary>
    private const float Overlap = 0.12f;

    private static readonly Material load = MakeLoad(), rubber = MakeRubber();

    /// <summary>A smooth drum that carries the machine on both of its ends. Load in kN for each.</summary>
    public static KrAxle AddDrum(this Rigging rig, string name, float load)
    {
        Transform place = rig[name].Transform;
        Mark rolls = rig.MarksOn(rig[name], "Rolls").Single();
        float fromMiddle = rolls.Size.X / 2 - 0.1f;
        KrAxle axle = KrAxle.Create(place.Parent!.Object, place.LocalPosition with { X = fromMiddle }, place.LocalPosition.Y,
            load * rig.Heaviness, sag: 0.02f, travel: 0.08f);
        axle.leftShown = place;
        return axle;
    }

    /// <summary>The model marks the "RoadTool": the oblong that is worked, a little above the road.</summary>
    public static KrRoadPaveComponent AddRoadTool(this Rigging rig, KrRoadVertexState mode, uint uid, Action<KrRoadPaveComponent> set)
    {
        (SceneObject part, Mark area) = rig.Place("RoadTool");
        var holder = new SceneObject("Road tool", part);
        holder.Transform.LocalPosition = area.Middle;
        Vector3 half = area.Size / 2;
        KrRoadPaveComponent made = holder.Add<KrRoadPaveComponent>(tool =>
        {
            tool.machineState = KrMachineState.Drive;
            tool.componentOrder = ToolOrder;
            tool.componentUID = uid;
            tool.currentMode = mode;
            // Those in the middle feel a road that is narrower than the tool.
            tool.paveMarker = [new(-half.X, 0, -half.Z), new(-half.X, 0, half.Z), new(0, 0, half.Z), new(half.X, 0, half.Z),
                new(half.X, 0, -half.Z), new(0, 0, -half.Z)];
            tool.pavingWidth = 1 + Overlap / half.X;
            tool.dustParticles = GroundTools.AddDust(holder, area.Middle.Y, half.X);
            set(tool);
        });
        KrMultisampledComponentSound working = mode == KrRoadVertexState.Sand
            ? GroundTools.AddLoop(holder, "mill", KrMachineState.Drive, 1)
            : GroundTools.AddLoop(holder, "drum", KrMachineState.Drive, 0.6f);
        made.soundData.sounds.Add(GroundTools.WhileItWorks(working));
        return made;
    }

    /// <summary>
    /// A hopper for asphalt. The model marks its "Load", how high that lies at the "LoadRear", "LoadFront" and "LoadSide", and the "Floor".
    /// It takes more than its size: what the player sees of the load is pressed flat.
    /// </summary>
    /// <param name="volume">Cubic metres.</param>
    public static SceneObject AddHopper(this Rigging rig, uint uid, float volume)
    {
        (SceneObject part, Mark mark) = rig.Place("Load");
        Bounds box = mark.Box;
        const float FilledShare = 0.7f; // of the box round a full load
        float squash = box.Size.X * box.Size.Y * box.Size.Z * FilledShare / volume;
        var hopper = new SceneObject("Hopper", part) { Layer = (int)KrLayer.DigableGround };
        hopper.Transform.LocalScale = new(1, squash, 1);
        KrBulkCargoComponent bed = hopper.Add<KrBulkCargoComponent>(b =>
        {
            b.machineState = KrMachineState.Active;
            b.componentOrder = ToolOrder - 5;
            b.componentUID = uid;
            b.terrainName = "hopper";
            b.canLoadMaterials = [GroundType.ASPHALT_HOT_CARGO];
            b.fillAmount = volume;
            b.tonnesOfCubicMetre *= squash;
            b.minBounds = box.Min with { Y = 0 };
            b.maxBounds = box.Max with { Y = 0 };
            b.textureSize = new(16, 16);
            float floor = HeightOf("Floor");
            b.floor = (_, _) => floor;
            b.maxHeightBack = HeightOf("LoadRear");
            b.maxHeightFront = HeightOf("LoadFront");
            b.maxHeightLeft = b.maxHeightRight = HeightOf("LoadSide");
            b.maxHeightCenter = box.Max.Y / squash;
            b.removeVolumeAreaLowerIndex = b.removeVolumeAreaUpperIndex = new(b.textureSize.x / 2, 0);
        });
        // What a truck tips in lands here while the hopper is empty.
        hopper.Add<BoxCollider>(b =>
        {
            b.Center = box.Center with { Y = HeightOf("Floor") };
            b.Size = box.Size with { Y = 0.04f / squash };
        });
        hopper.Add<KrBulkCargoWrapperComponent>(whole =>
        {
            whole.machineState = KrMachineState.Active;
            whole.componentOrder = ToolOrder - 4;
            whole.bulkComponents = [bed];
        });
        return hopper;

        float HeightOf(string name) => rig.MarksOn(part, name).First().Middle.Y / squash;
    }

    /// <summary>
    /// A belt that throws off what was milled. The model marks the "Belt" on the conveyor: a point at its foot that faces its end; and the
    /// "BeltEnd" there.
    /// </summary>
    public static KrConveyorBelt AddConveyor(this Rigging rig, float width)
    {
        (SceneObject part, Mark foot) = rig.Place("Belt");
        Vector3 end = rig.Place("BeltEnd").Mark.Middle;
        Vector3 way = end - foot.Middle;
        var belt = new SceneObject("Belt", part);
        belt.Transform.SetLocalPose(foot.Middle, Turn.Look(way));
        belt.Add<MeshRenderer>(r =>
        {
            r.Mesh = LoadOnBelt(width * rig.Size, way.Length());
            r.Material = load;
            r.EndDistance = 150;
        });
        var outlet = new SceneObject("Outlet", part);
        outlet.Transform.SetLocalPose(end, Turn.Look(way with { Y = way.Y * 0.3f }));
        KrGrainEmitter grains = outlet.Add<KrGrainEmitter>(g => g.box = new(width * 0.6f, 0, 0));
        KrSoilUnloadParticleComponent look = outlet.Add<KrSoilUnloadParticleComponent>(l =>
        {
            l.machineState = KrMachineState.Drive;
            l.componentOrder = ToolOrder + 3;
            l.groundTypeEffects = [new(GroundType.ASPHALT_OLD_CARGO, ParticleType.UnloadAsphaltDumperSmall)];
        });
        KrUnloadComponent unloader = outlet.Add<KrUnloadComponent>(o =>
        {
            o.machineState = KrMachineState.Drive;
            o.componentOrder = ToolOrder + 2;
            o.componentParticleSystem = grains;
            o.particleFx = look;
        });
        return belt.Add<KrConveyorBelt>(b =>
        {
            b.machineState = KrMachineState.Drive;
            b.componentOrder = ToolOrder + 1;
            b.unloader = unloader;
            b.target = outlet.Transform;
            b.showTargetIndicator = true;
            b.raycastOffset = default;
            b.particleStartSpeed = 2.2f;
        });
    }

    /// <summary>The rubber itself, a little below what lies on it.</summary>
    public static KrConveyorBeltFake AddRubber(this Rigging rig, KrConveyorBelt belt, float width)
    {
        const float Below = 0.003f;
        Transform run = belt.Transform;
        float length = Vector3.Distance(run.LocalPosition, rig.Place("BeltEnd").Mark.Middle);
        var holder = new SceneObject("Rubber", belt.Object);
        holder.Transform.LocalPosition = new(0, -Below, 0);
        holder.Add<MeshRenderer>(r =>
        {
            r.Mesh = Sheet("Rubber of a belt", width * rig.Size, length, across: 1, along: 1);
            for (int i = 0; i < r.Mesh.Uv.Length; i++) r.Mesh.Uv[i].Y *= length / CleatsApart;
            r.Material = rubber;
            r.EndDistance = 60;
            r.Shadows = ShadowCasting.Off;
        });
        return holder.Add<KrConveyorBeltFake>(b =>
        {
            b.machineState = KrMachineState.Drive;
            b.componentOrder = belt.componentOrder;
            b.treadMovementSpeed = new(0, -BeltSpeed / CleatsApart);
        });
    }

    /// <summary>Cleats keep what lies on the belt from rolling back.</summary>
    private static Material MakeRubber()
    {
        const int Rows = 32, Cleat = 4;
        var cleats = new Texture(1, Rows) { Name = "Cleats" };
        for (int i = 0; i < Rows; i++)
        {
            byte grey = (byte)(i < Cleat ? 74 : i == Cleat ? 18 : 38);
            cleats.Pixels[i * 4] = cleats.Pixels[i * 4 + 1] = cleats.Pixels[i * 4 + 2] = grey;
            cleats.Pixels[i * 4 + 3] = 255;
        }
        var made = new Material("Lit", "rubber of a belt");
        made.Values.Set("_MainTex", cleats);
        return made;
    }

    private static Material MakeLoad()
    {
        var made = new Material("Conveyor", "load on a belt");
        made.Values.Set("_Color", Color.Hex(0x5E5A54));
        return made;
    }

    /// <summary>The shader heaps it up where something lies.</summary>
    private static Mesh LoadOnBelt(float width, float length) => Sheet("Load on a belt", width, length, across: 6, along: 60);

    /// <summary>A level sheet on the belt, in so many pieces. Its v runs along the belt.</summary>
    private static Mesh Sheet(string name, float width, float length, int across, int along)
    {
        var mesh = new Mesh(name)
        {
            Vertices = new Vector3[(across + 1) * (along + 1)],
            Colors = [.. Enumerable.Repeat((Color32)Color.White, (across + 1) * (along + 1))],
            Uv = new Vector2[(across + 1) * (along + 1)],
            Indices = new int[across * along * 6],
        };
        int next = 0;
        for (int j = 0; j <= along; j++)
            for (int i = 0; i <= across; i++)
            {
                int at = j * (across + 1) + i;
                mesh.Uv[at] = new((float)i / across, (float)j / along);
                mesh.Vertices[at] = new((mesh.Uv[at].X - 0.5f) * width, 0, mesh.Uv[at].Y * length);
                if (i == across || j == along) continue;
                int ahead = at + across + 1;
                foreach (int corner in (ReadOnlySpan<int>)[at, ahead, at + 1, at + 1, ahead, ahead + 1]) mesh.Indices[next++] = corner;
            }
        mesh.RecalculateBounds();
        mesh.RecalculateNormals();
        return mesh;
    }
}
