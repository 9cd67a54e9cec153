using System.Numerics;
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

    /// <summary>Skin that belongs to both sides of a joint stays together when it bends, and is turned all the way below it.</summary>
    [Theory]
    [InlineData(40)]
    [InlineData(130)]
    public void A_bent_limb_has_no_break(double bent)
    {
        const double Joint = -0.3, Soft = 0.06, Thick = 0.04, End = -0.25;
        var model = new Model("Limb");
        Part upper = model.Add("Upper");
        Part lower = model.Add("Lower", upper, (0, Joint, 0), soft: Soft);
        upper.Form.Loft(8, Ring(Joint - 0.02), Ring(Joint), Ring(Joint + 0.03));
        lower.Form.Loft(8, Ring(-0.02), Ring(0), Ring(0.03)).Loft(8, Ring(End - 0.02), Ring(End));
        lower.Lift = bent;

        Vertex[] skin = [.. new Form().Enliven(0, model, static () => { }).Groups[0].Vertices];

        int shared = upper.Form.Vertices.Count;
        for (int i = 0; i < shared; i++) Assert.Equal(0, Vector3.Distance(skin[i].Position, skin[i + shared].Position), 4);
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(bent));
        Vector3 end = new((float)(-End * sin), (float)(Joint + End * cos), 0);
        Assert.All(skin[^9..], c => Assert.Equal(Thick, Vector3.Distance(c.Position, end), 4));

        static CrossSection Ring(double y) => (y, 0, Thick, Thick);
    }

    [Fact]
    public void Whatever_people_do_they_touch_the_ground()
    {
        const int Postures = 8;
        const float Floats = 0.05f;
        Action<Form, int>[] doings =
        [
            Figures.Stand, Figures.Talk, Figures.Watch, Figures.Cheer, Figures.Walk, Figures.Kneel, Figures.Work, Figures.Bathe,
            Figures.Child, Figures.KneelingChild, Figures.RunOn,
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
