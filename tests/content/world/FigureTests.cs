using Kr.Content.Modelling;
using Kr.Content.World.Finishing;

namespace Content.Tests;

public sealed class FigureTests
{
    /// <summary>Metres by which a sole may sink in or hang over the ground, as on a chair that is a little too high.</summary>
    private const float Sinks = 0.05f, Hangs = 0.12f;

    [Theory]
    [InlineData(0.06)] // a rug
    [InlineData(0.3)] // a deckchair
    [InlineData(0.42)] // a bale of straw
    [InlineData(0.47)] // a bench
    public void Who_sits_touches_the_ground(double seat)
    {
        const int Poses = 4;
        for (int pose = 0; pose < Poses; pose++)
        {
            var form = new Form(coarse: true);
            for (int i = 0; i < pose; i++) form.Stands("Neighbour", (5, 0, i), (6, 1, i + 1)); // each sits as no neighbour does
            Figures.Sit(form, who: 3, seat);
            Assert.InRange(form.Groups.Values.SelectMany(static people => people.Vertices.ToArray()).Min(static c => c.Position.Y),
                -Sinks, Hangs);
        }
    }
}
