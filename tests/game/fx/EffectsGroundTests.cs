/*
 * Checks effects at ground level by what they leave behind: the colours in the skid mark mesh, the
 * tile and pixel of a place, a shader matrix and the particles of an exhaust. Strip lays a row of
 * marks and hands out their mesh, and AlphaAt reads opacity from it. Every change to the marks is
 * followed by UpdateSkidmarks before the mesh is read. The truck tests build a machine, start it
 * with Drive and let frames pass before they look at the result.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Game.Tests;

public sealed class EffectsGroundTests : DrivingFixture
{
    /// <summary>
    /// Lays marks one metre apart along z at x = 10, so a mark's number is also its z. Each call
    /// gets the index returned by the one before, which joins the marks into one strip; -1 starts
    /// it with no predecessor.
    /// </summary>
    private static KrVehicleSkidmarks Strip(int sections, out Mesh mesh)
    {
        var holder = new SceneObject("marks");
        var marks = new KrVehicleSkidmarks(holder, null);
        mesh = holder.Get<MeshRenderer>()!.Mesh!;
        int last = -1;
        for (int i = 0; i < sections; i++) last = marks.AddSkidMark(new(10, 0, i), Vector3.UnitY, 1, 0.4f, last, Color.White);
        marks.UpdateSkidmarks();
        return marks;
    }

    /// <summary>Opacity of the mark that leads to a place.</summary>
    private static int AlphaAt(Mesh mesh, float z)
    {
        // Each section owns four vertices, and the third of them lies at its far end. Sections
        // with no opacity are passed over, so 0 means that nothing visible leads to z.
        for (int i = 2; i < mesh.Vertices.Length; i += 4)
            if (MathF.Abs(mesh.Vertices[i].Z - z) < 0.01f && mesh.Colors[i].A > 0) return mesh.Colors[i].A;
        return 0;
    }

    [Fact]
    public void The_older_half_of_the_marks_fades()
    {
        Strip(600, out Mesh mesh);
        Assert.Equal(0, AlphaAt(mesh, 89));
        // 0.4375 * 255 is 111.56, and the cast cuts it to 111, as a colour byte needs.
        Assert.Equal((int)(0.4375f * 255), AlphaAt(mesh, 201));
        Assert.Equal(255, AlphaAt(mesh, 599));
    }

    [Fact]
    public void A_cleared_area_shows_no_marks_and_forgotten_ones_are_gone()
    {
        KrVehicleSkidmarks marks = Strip(20, out Mesh mesh);
        marks.ClearMarks(new(0, 5), new(20, 10));
        marks.UpdateSkidmarks();
        // The area reaches from z = 5 to z = 10. The marks that end at 5 and 9 vanish, while the
        // one that ends on the far edge at 10 stays.
        Assert.Equal((255, 0, 0, 255), (AlphaAt(mesh, 4), AlphaAt(mesh, 5), AlphaAt(mesh, 9), AlphaAt(mesh, 10)));
        marks.ResetSkidMarks();
        marks.UpdateSkidmarks();
        // 15 lay outside the cleared area, so it is the reset that removes this mark.
        Assert.Equal(0, AlphaAt(mesh, 15));
    }

    /// <summary>
    /// The numbers fit tiles of 150 m with 512 pixels a side. For x = -1 the tile is -1, rounded
    /// down and not towards zero, and the place is 149 m into it: 149 / 150 * 512 = 508.6, so pixel
    /// 508.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0)]
    [InlineData(150, 299.9f, 1, 1, 0, 511)]
    [InlineData(-1, 75, -1, 0, 508, 256)]
    public void Places_have_their_pixel_in_the_picture_of_the_ground(float x, float z, int tileX, int tileY, int pixelX, int pixelY)
    {
        KrTyreFx.GetLightMapAndPixelIndex(new(x, 5, z), out Int2 tile, out Int2 pixel);
        Assert.Equal((tileX, tileY, pixelX, pixelY), (tile.x, tile.y, pixel.x, pixel.y));
    }

    /// <summary>A matrix with three balls, each a place and a radius: round the machine, at its front and at its rear.</summary>
    [Fact]
    public void The_picture_knows_where_leaves_give_way_to_the_players_machine()
    {
        KrVehicle mine = Truck(static (_, chassis) => chassis.Add<KrTyreFx>(static fx => fx.machineState = KrMachineState.Active));
        Drive(mine);
        Frames(2);
        Matrix4x4 room = ShaderGlobals.Values.GetMatrix("playerPosition");
        var place = new Vector3(room.M11, room.M12, room.M13);
        Vector3 front = new(room.M21, room.M22, room.M23), rear = new(room.M31, room.M32, room.M33), way = front - rear;
        Assert.True(Vector3.Dot(way, mine.MainTransform!.Forward) > 0);
        // The front and rear balls end flush with the machine: the distance between their centres
        // plus one radius at each end is its length.
        Assert.Equal(way.Length() + 2 * room.M24, mine.Length, 0.01f);
        Assert.True(room.M14 > mine.Length / 2 && Vector3.Distance(place, (front + rear) / 2) < 0.01f);
    }

    [Fact]
    public void Exhaust_smoke_follows_the_engine()
    {
        var pool = new SceneObject("effects").Add<KrParticlePool>(static pool =>
            pool.templates =
                [new Template("smoke", static () => new SceneObject("smoke").Add<Particles>(static p => p.PlaysAtOnce = false).Object)]);
        pool.Init();
        KrVehicle truck = Truck(static (_, chassis) =>
            Add<KrExhaustComponent>(chassis, "pipe", KrMachineState.Active, static smoke => smoke.isActive = true));
        Drive(truck);
        Particles smoke = truck.GetInChildren<Particles>()!;
        KrVehicleData data = truck.machineController!.data;
        data[KrVehicleChannel.EngineRpm] = 1_300_000;
        Frames(200);
        Assert.Equal((6, 3, 1.5f), (MathF.Round(smoke.Rate, 2), MathF.Round(smoke.StartSpeed, 2), MathF.Round(smoke.StartSize, 2)));
        // The rpm has to rise from frame to frame, because the steady speed before it gave a rate
        // of just 6.
        for (int i = 0; i < 60; i++)
        {
            data[KrVehicleChannel.EngineRpm] += 5000; // more than 180 turns a second faster each second
            Frames(1);
        }
        Assert.True(smoke.Rate > 24, $"{smoke.Rate} puffs a second under load");
        truck.DeactivateMachine();
        Assert.Null(truck.GetInChildren<Particles>(includeInactive: true));
        // Getting the same object back shows that the smoke was returned to the pool and not
        // destroyed with the machine's use.
        Assert.Same(smoke.Object, pool.GetParticles(ParticleType.ExhaustSmoke));
    }
}
