using System.Numerics;
using Kr.Content.Modelling;
using Kr.Content.World.Buildings;
using Kr.Engine;

namespace Content.Tests;

public sealed class BuildingTests
{
    /// <summary>A hall 30 m wide and 14 m deep has gates 6 m to the left and right of its middle.</summary>
    [Theory]
    [InlineData(-6, 3, false)]
    [InlineData(6, 3, false)]
    [InlineData(0, 3, true)]
    [InlineData(-14, 3, true)]
    [InlineData(14, 3, true)]
    [InlineData(-6, -3, true)]
    public void One_drives_through_open_gates_and_bumps_into_what_is_beside_and_behind_the_rooms(double x, double z, bool isSolid)
    {
        Building hall = Styles.Warehouse(1, 30, 14) with { Frontage = Frontage.Gates, OpenRooms = (7, 5), Roof = Roof.Eaves };
        var form = new Form(coarse: true);
        hall.Build(form);

        Assert.Equal(isSolid, form.Solids.Exists(IsOverPlace));

        bool IsOverPlace(SolidBox box) => Math.Abs(box.Middle.X - x) < box.Size.X / 2 && Math.Abs(box.Middle.Z - z) < box.Size.Z / 2
            && box.Middle.Y - box.Size.Y / 2 < 1;
    }

    /// <summary>Chimneys, adverts and strips of paint lie on the same walls, each at a place of its own.</summary>
    [Fact]
    public void Nothing_covers_the_windows_between_neighbours()
    {
        const int Houses = 40;
        for (int seed = 0; seed < Houses; seed++)
            foreach (Building house in new[] { Styles.TownHouse(seed, 10), Styles.Tenement(seed, 12) })
            {
                Mesh mesh = new Structure("house", house.Build).Near;
                Vector3[][] triangles = [.. mesh.Indices.Chunk(3).Select(corners => Array.ConvertAll(corners, i => mesh.Vertices[i]))];
                Vector3[] panes = [.. mesh.Indices.Chunk(3).Where(corners => IsAside(mesh, corners[0]))
                    .Select(corners => (mesh.Vertices[corners[0]] + mesh.Vertices[corners[1]] + mesh.Vertices[corners[2]]) / 3)];
                Assert.NotEmpty(panes);
                Assert.All(panes, pane => Assert.DoesNotContain(triangles, triangle => Covers(triangle, pane)));
            }

        static bool IsAside(Mesh mesh, int corner) =>
            mesh.Surfaces[corner].Kind == SurfaceKind.Room && MathF.Abs(mesh.Normals[corner].Z) > 0.9f;
    }

    /// <summary>Whether a triangle lies right before a pane, seen from beside the house: along z, for its front looks along x.</summary>
    private static bool Covers(Vector3[] triangle, Vector3 pane)
    {
        const float Skin = 0.005f, Near = 0.5f;
        float before = triangle.Average(corner => MathF.Abs(corner.Z)) - MathF.Abs(pane.Z);
        if (before is < Skin or > Near || triangle[0].Z * pane.Z < 0) return false;
        float[] turns = [.. Enumerable.Range(0, 3).Select(i => Turn(triangle[i], triangle[(i + 1) % 3]))];
        return Array.TrueForAll(turns, static turn => turn > 0) || Array.TrueForAll(turns, static turn => turn < 0);

        float Turn(Vector3 a, Vector3 b) => (b.Y - a.Y) * (pane.X - a.X) - (b.X - a.X) * (pane.Y - a.Y);
    }
}
