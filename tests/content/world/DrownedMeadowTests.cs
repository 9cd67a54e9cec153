/*
 * Builds the lake and its dyke as meshes and checks that the water is level, held in on its outer
 * side and clear of the site. HeightAt gives the higher of land and dyke at a place, using Area to
 * find the triangles above it.
 */
using System.Numerics;
using Kr.Content;
using Kr.Content.Modelling;
using Kr.Content.World.Sites;

namespace Content.Tests;

public sealed class DrownedMeadowTests
{
    /// <summary>The lake stood up as a dome over lower land, and ended with a hard edge in the air.</summary>
    [Theory, InlineData(1.2f), InlineData(0.5f)]
    public void Its_water_is_held_all_round(float depth)
    {
        const int Bank = 5;
        const float Freeboard = 0.2f, LeftFence = -12.5f;
        Form water = new(), dyke = new();
        DrownedMeadow.Water(water, depth);
        DrownedMeadow.Dyke(dyke);
        float level = DrownedMeadow.GroundAt(DrownedMeadow.Middle) + depth;
        // The ground plan's second coordinate is minus the world's z, so it is flipped here and
        // flipped back in HeightAt.
        Vector2 middle = DrownedMeadow.Middle with { Y = -DrownedMeadow.Middle.Y };
        foreach (Vertex corner in water.Vertices)
        {
            Assert.Equal(level, corner.Position.Y, 0.001f);
            Vector2 place = new(corner.Position.X, corner.Position.Z), outwards = Vector2.Normalize(place - middle);
            // Looks from 0 to 4 m outwards; one spot more than 0.2 m above the water is enough to
            // hold it.
            float highest = Enumerable.Range(0, Bank).Max(step => HeightAt(dyke, place + step * outwards));
            Assert.True(highest > level + Freeboard, $"at {place} the water at {level} would run out over {highest}");
        }
        Assert.True(water.Vertices.TrueForAll(static corner => corner.Position.X < LeftFence), "the site stays dry");
    }

    /// <summary>Of the land, or of the dyke on it.</summary>
    private static float HeightAt(Form dyke, Vector2 place)
    {
        float height = DrownedMeadow.GroundAt(place with { Y = -place.Y });
        for (int i = 0; i < dyke.Triangles.Count; i += 3)
        {
            Vector3 a = dyke.Vertices[dyke.Triangles[i]].Position, b = dyke.Vertices[dyke.Triangles[i + 1]].Position,
                c = dyke.Vertices[dyke.Triangles[i + 2]].Position;
            // Shares of the corners a and b, with the rest for c. Dividing by the signed whole
            // makes the winding irrelevant. A triangle with no area from above gives NaN or
            // infinity and drops out below.
            float all = Area(a, b, c.X, c.Z), ofA = Area(b, c, place.X, place.Y) / all, ofB = Area(c, a, place.X, place.Y) / all;
            if (ofA >= 0 && ofB >= 0 && ofA + ofB <= 1) height = MathF.Max(height, ofA * a.Y + ofB * b.Y + (1 - ofA - ofB) * c.Y);
        }
        return height;
    }

    private static float Area(Vector3 a, Vector3 b, float x, float z) => (b.X - a.X) * (z - a.Z) - (b.Z - a.Z) * (x - a.X);
}
