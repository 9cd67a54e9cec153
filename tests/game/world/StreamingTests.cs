/*
 * Follows the world as its tiles are loaded and dropped around the player. Most tests start with
 * Begin, then move Target and call AwaitTiles, or let frames run, and compare the pools of near
 * tiles with the far tiles that are hidden in their place. Far.WithoutGround and Far.WithoutThings
 * name the hidden ones, so a gap or a double picture shows as a difference between the two sides.
 * Others check what hangs on the tiles: colliders, falling objects, site ground and the clearing
 * up at the end.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.Pooling;
using Kr.Scene.GridSystem;

namespace Game.Tests;

/// <summary>Tiles that come and go with the player.</summary>
public sealed class StreamingTests : WorldFixture
{
    [Fact]
    public void The_near_tiles_stand_and_make_the_far_ones_vanish()
    {
        Begin(MiddleOf(0, 0));
        Frames(10);
        Assert.Equal(13, Pools.GroundPool.Count);
        Assert.Equal(13, Far.WithoutThings.Count);
        Assert.Contains(new Int2(0, 0), Far.WithoutGround);
        // The ray falls from 20 above a neighbouring tile and must hit at ground height, so the
        // tile is solid and not merely drawn.
        Assert.True(Physics.Raycast(MiddleOf(1, 1) + Vector3.UnitY * 20, -Vector3.UnitY, out RayHit hit));
        Assert.Equal(Ground, hit.Point.Y, 3);
    }

    [Fact]
    public void Ground_behind_the_player_is_there_for_the_minimap()
    {
        Begin(MiddleOf(0, 0));
        Transform eye = Camera.Main!.Transform;
        // A yaw of 45 degrees looks from tile (0, 0) towards (1, 1), and 225 looks the opposite
        // way. The far ground of that tile must then be back, though the player hasn't moved.
        eye.SetPose(MiddleOf(0, 0) + new Vector3(0, 5, 0), Turn.Euler(0, 45, 0));
        Frames(10);
        Assert.Contains(new Int2(1, 1), Far.WithoutGround);
        eye.Rotation = Turn.Euler(0, 225, 0);
        Frames(10);
        Assert.DoesNotContain(new Int2(1, 1), Far.WithoutGround);
    }

    [Fact]
    public void A_secret_is_seen_from_near_by_only_and_not_on_the_map()
    {
        AddInputAndCamera();
        MeshRenderer secret = new SceneObject("secret").Add<MeshRenderer>(static shape => shape.Mesh = KrMeshCreator.PlaneXY(1, 1, ""));
        secret.Object.Add<KrStaticRangeObject>(static area => area.distance = 50);
        // Called after the secret has been made, so that it is among the objects found.
        Pools.GetStaticRangeObjects();
        Pools.cameraOrigin = Target;
        Assert.True(IsSeenFrom(30));
        Assert.False(IsSeenFrom(70));
        Assert.True(IsSeenFrom(40));
        // At 40 the secret is in range, so it is the open map alone that hides it, and at once.
        // After closing, the range check needs frames to show it again.
        Pools.SetMapOpen(true);
        Assert.False(secret.Enabled);
        Pools.SetMapOpen(false);
        Frames(2);
        Assert.True(secret.Enabled);

        bool IsSeenFrom(float metres)
        {
            Target.Position = new(metres, Ground, 0);
            Frames(2);
            return secret.Enabled;
        }
    }

    [Fact]
    public void A_jump_across_the_world_leaves_nothing_behind()
    {
        // The two places are six tiles apart both ways, so their diamonds of two steps share no
        // tile and everything must be exchanged. Colliders left behind would raise this count.
        Begin(MiddleOf(-3, -3));
        int colliders = Pools.ColliderPool.ActiveCollider.Count;
        Target.Position = MiddleOf(3, 3);
        AwaitTiles();
        Frames(5);
        Assert.Equal(13, Pools.GroundPool.Count);
        Assert.Equal(13, Pools.SceneryPool.Count);
        Assert.Equal(13, Pools.StaticRagePool.ActiveNodes.Count);
        Assert.Equal(colliders, Pools.ColliderPool.ActiveCollider.Count);
        Assert.All(Far.WithoutThings, tile => Assert.True(Math.Abs(tile.x - 3) + Math.Abs(tile.y - 3) <= 2));
    }

    /// <summary>The yard of the third one lies in both tiles.</summary>
    [Fact]
    public void The_workshop_of_a_home_base_is_solid_as_long_as_its_tile_is_there()
    {
        Int2[] tiles = [new(-2, 5), new(-2, 4)];
        // Stands in for the workshop's data: one box in the middle of each tile, so a box can be
        // traced to its tile.
        foreach (Int2 tile in tiles)
            Resources.Register($"HomebaseExtension/Workshop_{tile.x}_{tile.y}", () => new KrSceneNodeObject
            {
                dynamicCollider = [new(new KrPoint(MiddleOf(tile.x, tile.y), Quaternion.Identity), Vector3.Zero, new Vector3(10))],
            });
        Begin(MiddleOf(-2, 4));
        Pools.UpdateVisualsWorkshop(KrEVOStage.EVO3, show: true);
        Assert.Equal(tiles, Solid());
        // Dropping one tile takes its own box and leaves the other, although both belong to the
        // same workshop.
        Pools.RemoveGridTile(tiles[0]);
        Assert.Equal([tiles[1]], Solid());
        Pools.UpdateVisualsWorkshop(KrEVOStage.EVO3, show: false);
        Assert.Empty(Solid());

        static Int2[] Solid() => [.. Pools.ColliderPool.ActiveCollider.Where(static box => box.constructionSiteID == "Workshop_EVO3")
            .Select(static box => new Int2(box.gridCoordsX, box.gridCoordsZ))];
    }

    [Fact]
    public void Nothing_falls_where_the_ground_has_still_to_come()
    {
        Begin(MiddleOf(-3, 0));
        // The crates start 3 above the ground in tiles six apart, so the ground under the far one
        // isn't loaded yet.
        SceneObject near = Crate(MiddleOf(-3, 0) + new Vector3(20, 3, 0)), far = Crate(MiddleOf(3, 0) + new Vector3(20, 3, 0));
        Frames(200);
        Assert.Equal(Ground + 0.5f, near.Transform.Position.Y, 0.05f);
        Assert.Equal(Ground + 3, far.Transform.Position.Y, 0.05f);

        Target.Position = MiddleOf(3, 0);
        AwaitTiles();
        Frames(200);
        // The near crate has now lost its ground in turn and must stay where it lay.
        Assert.Equal(Ground + 0.5f, near.Transform.Position.Y, 0.05f);
        Assert.Equal(Ground + 0.5f, far.Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void A_tile_that_cannot_be_made_is_told_of_once_and_keeps_nobody_waiting()
    {
        Begin(MiddleOf(Broken.x + 1, Broken.y));
        Target.Position = MiddleOf(3, 3);
        AwaitTiles();
        // Coming back gives the broken tile a second chance to be asked for. AwaitTiles must
        // return each time, and the error must still be there just once.
        Target.Position = MiddleOf(Broken.x + 1, Broken.y);
        AwaitTiles();
        Assert.Single(Logged.Errors, static text => text.Contains("broken tile"));
    }

    [Fact]
    public void The_ground_of_a_finished_site_is_drawn_again_though_nobody_moves()
    {
        Begin(MiddleOf(0, 0));
        Frames(10);
        // Picks a tile whose far ground is hidden now, because the change can be seen only there.
        KrMeshNode ground = Pools.StaticRagePool.ActiveNodes.First(node => Far.WithoutGround.Contains(new(node.xCoord, node.zCoord)));
        var tile = new Int2(ground.xCoord, ground.zCoord);
        // The ID ties the tile to the site, so that OpenSiteGround reaches it.
        ground.constructionSiteID = "site";
        Pools.OpenSiteGround("site", true);
        Frames(5);
        Assert.DoesNotContain(tile, Far.WithoutGround);
        Pools.OpenSiteGround("site", false);
        Frames(5);
        Assert.Contains(tile, Far.WithoutGround);
    }

    [Fact]
    public void The_next_company_finds_the_world_empty_and_complete()
    {
        Begin(MiddleOf(0, 0));
        // An open site gives the stop something to forget, which OpenSites is checked for below.
        Pools.OpenSiteGround("site", true);
        Routine stop = Pools.StartRoutine(Pools.StopManagers());
        // Stopping is a routine that runs over several frames, so it gets up to 200 of them; two
        // more let the last removals take effect.
        for (int i = 0; i < 200 && !stop.IsDone; i++) Frames(1);
        Frames(2);
        Assert.Null(KrGridManager.Instance.grid);
        Assert.Empty(Streaming.LoadedTiles);
        Assert.Empty(Pools.ColliderPool.ActiveCollider);
        Assert.Empty(Pools.StaticRagePool.ActiveNodes);
        Assert.Empty(Pools.GroundPool.OpenSites);
        Assert.Equal(0, Pools.GroundPool.Count + Pools.SceneryPool.Count);
        Assert.Empty(Far.WithoutThings);
        // The entries may stay in the table, but none may still hold its mesh.
        Assert.All(KrPersistenceManager.MeshPaths.Values, static mesh => Assert.Null(mesh.mesh));
    }
}
