/*
 * Checks at which times of day the groups of site visitors are out, and that standing figures move
 * without shifting their feet. The second test builds four talkers and a cheering child into one
 * form and examines the Step of each vertex in its groups.
 */
using Kr.Content.Modelling;
using Kr.Content.World.Finishing;
using Kr.Content.World.Sites;

namespace Content.Tests;

public sealed class VisitorTests
{
    /// <summary>Children go home first; the last guests leave after midnight.</summary>
    [Theory]
    [InlineData(0.5f, true, true, true)]
    [InlineData(0.9f, false, true, true)]
    [InlineData(0.98f, false, false, true)]
    [InlineData(0.02f, false, false, true)]
    [InlineData(0.15f, false, false, false)]
    public void Each_group_has_its_hours(float daytime, bool children, bool some, bool others) =>
        Assert.Equal([children, some, others], Enumerable.Range(0, 3).Select(group => SiteVisitors.IsOut(group, daytime)));

    [Fact]
    public void Who_stands_and_talks_moves_but_for_his_feet()
    {
        const float Sole = 0.1f, Slip = 0.01f, Gesture = 0.05f;
        var form = new Form();
        for (int who = 0; who < 4; who++) form.At((who * 2, 0, 0), () => Figures.Talk(form, who), yaw: who * 50);
        form.At((0, 0, 3), () => Figures.CheeringChild(form, 1));
        Vertex[] people = [.. form.Groups.Values.SelectMany(static group => group.Vertices)];
        // The figures must go into groups alone; vertices in the form itself would escape the
        // checks below.
        Assert.Empty(form.Vertices);
        // Up to a height of 0.1 a vertex counts as part of the feet and may hardly move.
        Assert.All(people, vertex => Assert.True(vertex.Position.Y > Sole || vertex.Step.Length() < Slip));
        Assert.Contains(people, static vertex => vertex.Step.Length() > Gesture);
    }
}
