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

    [Fact]
    public void Whatever_people_do_they_touch_the_ground()
    {
        const int Postures = 8;
        const float Floats = 0.05f;
        Action<Form, int>[] doings =
        [
            Figures.Stand, Figures.Talk, Figures.Watch, Figures.Cheer, Figures.Walk, Figures.Kneel, Figures.Work, Figures.Bathe,
            Figures.Child, Figures.KneelingChild, static (form, who) => Figures.Run(form, who),
        ];
        foreach (Action<Form, int> put in doings)
            for (int i = 0; i < Postures; i++)
            {
                var form = new Form();
                for (int other = 0; other < i; other++) form.Stands("Neighbour", (5, 0, other), (6, 1, other + 1));
                put(form, i * 3);
                Assert.InRange(form.Groups.Values.SelectMany(static people => people.Vertices.ToArray()).Min(static c => c.Position.Y),
                    -Sinks, Floats);
            }
    }
}
