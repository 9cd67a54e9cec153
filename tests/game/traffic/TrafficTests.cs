/*
 * Checks what the traffic costs the player and how cars, passers-by and labourers behave. The
 * tests of fines call the charging code directly with a made-up place, speed or blow, and compare
 * the player's money before and after. The tests of movement step a car or a person by hand and
 * look at the places reached. Fines remember earlier blows in static state, so the constructor
 * resets them before each test.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Pooling.DynamicObject;
using Kr.TrafficSystem;
using Kr.UI;

namespace Game.Tests;

public sealed class TrafficTests : LocationFixture
{
    private static readonly Vector3 junction = new(500, 10, 500);

    public TrafficTests() => KrTrafficFines.Reset();

    [Theory]
    [InlineData(true, 800)]
    [InlineData(false, 0)]
    public void A_red_light_is_paid_for_once_by_those_who_want_rules(bool hasRules, int charge)
    {
        KrGameSettings.TrafficViolations = hasRules;
        TrafficLight[] lights = [LightOf(TrafficLight.Phase.Red)];
        SceneObject front = Front();
        int before = Profile.PlayerMoney;
        Shown.Clear();
        // z counts from the stop line at the junction. The line is crossed northwards twice, from
        // -0.5 to 0.5, but the charge is due for one crossing.
        foreach (float z in new[] { -2, -0.5f, 0.5f, -0.5f, 0.5f, 2 }) // rolls back, and over the line again
        {
            front.Transform.Position = junction + new Vector3(0.5f, 0, z);
            KrRedLightCharger.CheckAll(lights);
        }
        Assert.Equal(charge, before - Profile.PlayerMoney);
        Assert.Equal(charge, Profile.Data.PlayerStats.trafficCharges);
        Assert.Equal(hasRules ? 1 : 0, Shown.Count);
    }

    [Fact]
    public void People_work_in_the_nearest_yard_and_stay_where_they_have_to_do()
    {
        const float Stay = 5, Step = 0.1f;
        // The near path starts 40 metres from the origin, the far one 90. They differ in X as
        // well, so X alone tells in which yard he is.
        KrPath far = new([new(0, 0, 90), new(0, 0, 100)], 3) { stay = Stay }, near = new([new(40, 0, 0), new(46, 0, 0)], 3) { stay = Stay };
        KrAgent labourer = new SceneObject("Labourer").Add<KrAgent>();
        float worked = 0;
        // Keeps the last number of seconds that was reported, not a sum.
        labourer.work = seconds => worked = seconds;
        KrCrews crews = new([[far], [near]], [labourer]);
        var places = new List<float>();
        for (float time = 0; time < 30; time += Step)
        {
            crews.OnUpdate(Step);
            places.Add(labourer.Transform.Position.X);
        }
        Assert.Equal(1, crews.AtWork);
        Assert.InRange(worked, Stay, 4 * Stay);
        // The smallest X covers the first step too, so he must be in the near yard after one
        // update; the far one would give 0.
        Assert.InRange(places.Min(), 39.9f, 40.2f); // has been at either end
        Assert.InRange(places.Max(), 45.8f, 46.1f);
        crews.Leave();
        Assert.False(labourer.Object.ActiveSelf);
    }

    [Fact]
    public void Fines_that_come_together_are_told_together()
    {
        string last = "";
        // Each message overwrites the one before, so the last must hold both lines by itself.
        void Read(KrUIWindowData shown) => last = ((KrUIMessageWindow.KrUIMessageWindowData)shown).messageText;
        KrUIWindowController.Requested += Read;
        KrTrafficFines.ChargeSpeeding(262, "too fast");
        KrTrafficFines.ChargeSpeeding(39, "again");
        // The event is static and would go on calling this test's listener.
        KrUIWindowController.Requested -= Read;
        Assert.Equal("too fast\nagain", last);
    }

    [Theory]
    [InlineData(TrafficLight.Phase.Green, 0, 1)]
    [InlineData(TrafficLight.Phase.Red, 0, -1)] // out of the junction
    [InlineData(TrafficLight.Phase.Red, 6, 1)]  // on the other side of the road
    public void Nobody_pays_for_what_is_allowed(TrafficLight.Phase phase, float right, int way)
    {
        KrGameSettings.TrafficViolations = true;
        SceneObject front = Front();
        Shown.Clear();
        foreach (float z in new[] { -2, -0.5f, 0.5f, 2 })
        {
            // With -1 the signs turn round and the front goes from 2 to -2, southwards over the
            // line.
            front.Transform.Position = junction + new Vector3(right, 0, z * way);
            KrRedLightCharger.CheckAll([LightOf(phase)]);
        }
        Assert.Empty(Shown);
    }

    /// <summary>A machine that a car pushes off its place, and against the next car, has a speed then, too.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(20, 800)]
    public void A_dent_is_paid_for_by_those_who_drove(float speed, int charge)
    {
        KrGameSettings.TrafficViolations = true;
        Driven.SetMachineState(KrMachineState.Drive);
        KrVehicleBase controller = Driven.machineController!;
        Body body = controller.cachedRigidbody!;
        int before = Profile.PlayerMoney;
        SceneObject behind = new("car"), ahead = new("car");
        ahead.Transform.Position = new(0, 0, 10);
        Roll(speed);
        // The first car is hit twice and the second once, which makes two victims at 400 each. If
        // the machine stood at the first blow, the 15 km/h that follow are the push and not the
        // driver's doing, so nothing is due for the second car either.
        foreach (SceneObject car in new[] { behind, behind, ahead })
        {
            KrTrafficFines.OnCollision(Driven, car, blow: 5);
            Roll(15);
        }
        Assert.Equal(charge, before - Profile.PlayerMoney);

        void Roll(float kmh)
        {
            body.Velocity = controller.Transform.Forward * kmh / 3.6f;
            Frames(1);
            // The frame may change the velocity, so it is set again before NoteSpeed takes it as
            // the speed before the next blow.
            body.Velocity = controller.Transform.Forward * kmh / 3.6f;
            KrTrafficFines.NoteSpeed();
        }
    }

    /// <summary>Seconds and victims of the blows. The numbers are metres along the road, too.</summary>
    [Theory]
    [InlineData(KrText.trafficDamageCar, "0:0 1:3 2:0 3:3", 2)]     // two cars in a pile-up
    [InlineData(KrText.trafficDamageCar, "0:0 6:0 12:0 18:0", 1)]   // pushes it along
    [InlineData(KrText.trafficDamageCar, "0:0 9:0", 2)]             // comes back later
    [InlineData(KrText.trafficDamageCar, "0:0 0:1", 1)]             // a parked one comes loose
    [InlineData(KrText.trafficDamageFence, "0:0 1:4 2:8 3:12", 1)]  // the pieces of one fence
    [InlineData(KrText.trafficDamageLamp, "0:0 2:30", 2)]
    public void Each_victim_is_paid_for_once(KrText damage, string blows, int fines)
    {
        // The rows pin down the limits: two cars 3 metres apart are two victims, but two hit at
        // the same moment 1 metre apart are one. Fence pieces 4 metres apart belong together,
        // lamps 30 metres apart don't.
        KrGameSettings.TrafficViolations = true;
        Driven.SetMachineState(KrMachineState.Drive);
        int before = Profile.PlayerMoney;
        double start = Clock.Now;
        var victims = new Dictionary<int, BoxCollider>();
        foreach (string blow in blows.Split(' '))
        {
            int[] numbers = [.. blow.Split(':').Select(int.Parse)];
            while (Clock.Now < start + numbers[0]) Frames(1);
            // The same number gives the same collider again, so a repeated blow meets a known
            // victim and not a new one at its place.
            if (!victims.TryGetValue(numbers[1], out BoxCollider? victim)) victims[numbers[1]] = victim = Make(numbers[1]);
            KrTrafficFines.OnDamage(Driven, speed: 20, victim, victim.Transform.Position, blow: 5);
        }
        Assert.Equal(fines * 400, before - Profile.PlayerMoney);
        Assert.DoesNotContain('\n', Shown[^1]); // one line tells the sum

        BoxCollider Make(int along)
        {
            var thing = new SceneObject("thing");
            thing.Transform.Position = junction + new Vector3(0, 0, along);
            // A car is known by its layer, other things by the damage named in their script.
            if (damage == KrText.trafficDamageCar) thing.Layer = (int)KrLayer.NPC_Systems;
            else thing.Add<KrDynamicObjectScript>(made => made.damage = damage);
            return thing.Add<BoxCollider>();
        }
    }

    /// <summary>Whoever only touches it, or is pushed against it, doesn't.</summary>
    [Theory]
    [InlineData(20, 5, 400)]
    [InlineData(20, 1, 0)]
    [InlineData(0, 5, 0)]
    public void Who_runs_into_a_house_pays_for_it(float speed, float blow, int charge)
    {
        KrGameSettings.TrafficViolations = true;
        Driven.SetMachineState(KrMachineState.Drive);
        int before = Profile.PlayerMoney;
        BoxCollider house = new SceneObject("house").Add<BoxCollider>();
        KrTrafficFines.OnDamage(Driven, speed, house, house.Transform.Position, blow);
        Assert.Equal(charge, before - Profile.PlayerMoney);
    }

    /// <summary>It flies away as fast as the truck is, so the two hardly ever met again.</summary>
    [Theory]
    [InlineData(20, 400)]
    [InlineData(5, 0)]
    public void Who_knocks_a_post_over_pays_for_it(float speed, int charge)
    {
        KrGameSettings.TrafficViolations = true;
        Driven.SetMachineState(KrMachineState.Drive);
        Body body = Driven.machineController!.cachedRigidbody!;
        // No frame runs between this and the trigger, so the post meets the machine at just this
        // speed.
        body.Velocity = body.Transform.Forward * speed / 3.6f;
        int before = Profile.PlayerMoney;
        BoxCollider box = new SceneObject("post").Add<BoxCollider>();
        KrDynamicObjectScript post = box.Object.Add<KrDynamicObjectScript>();
        post.Spawn(new() { rotation = Quaternion.Identity, scale = Vector3.One });
        // The part must belong to the driven body, for the machine has to be recognised by the
        // collider that enters.
        post.OnTriggerEnter(body.Object.GetAllInChildren<Collider>().First(part => part.Body == body));
        Assert.Equal(charge, before - Profile.PlayerMoney);
    }

    /// <summary>"You broke something", three times, and never what.</summary>
    [Fact]
    public void Who_pays_for_damage_is_told_what_he_has_broken()
    {
        KrGameSettings.TrafficViolations = true;
        Driven.SetMachineState(KrMachineState.Drive);
        string told = "";
        void Read(KrUIWindowData shown) => told = ((KrUIMessageWindow.KrUIMessageWindowData)shown).messageText;
        KrUIWindowController.Requested += Read;
        Hit(KrText.trafficDamageCar, static car => car.Layer = (int)KrLayer.NPC_Systems);
        Hit(KrText.trafficDamageLamp, static post => post.Add<KrDynamicObjectScript>(static it => it.damage = KrText.trafficDamageLamp));
        // Without layer or script nothing tells what it was, so the general text is expected.
        Hit(KrText.trafficDamage, static _ => { });
        KrUIWindowController.Requested -= Read;

        void Hit(KrText expected, Action<SceneObject> make)
        {
            // Forgets the earlier damage, so that the message holds this one alone and the sum
            // stays at 400.
            KrTrafficFines.Reset();
            BoxCollider thing = new SceneObject("thing").Add<BoxCollider>();
            make(thing.Object);
            KrTrafficFines.OnDamage(Driven, speed: 20, thing, thing.Transform.Position, blow: 5);
            Assert.Equal(expected.Translate(MoneyText.Plain(400)), told);
        }
    }

    /// <summary>Metres of the bend's radius.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(25)]
    [InlineData(60)]
    public void A_car_stops_before_a_machine_that_stands_in_a_bend(float radius)
    {
        // Without this mask the machine's layer might not count among the things that a car looks
        // out for.
        KrLayerManager.Instance.solidDynamicObjects = KrLayerManager.Mask(KrLayer.M_Body);
        // 46 points, 2 degrees apart, make a quarter of a circle. It starts at the junction
        // heading north and ends heading west, and a straight piece of 60 metres joins it at
        // either end.
        Vector3[] bend = [.. Enumerable.Range(0, 46).Select(i => junction + radius * OnCircle(i * 2))];
        Vector3[] course = [bend[0] - new Vector3(0, 0, 60), .. bend, bend[^1] - new Vector3(60, 0, 0)];
        var lane = new TrafficLane(course, 50, static _ => KrEVOStage.EVO1);
        var machine = new SceneObject("machine") { Layer = (int)KrLayer.M_Body };
        // Two thirds round the bend: for a radius of 12 that is 6 metres west and 10.4 north of
        // the junction. Looking straight ahead from the approach would miss it.
        machine.Transform.Position = junction + radius * OnCircle(60) + Vector3.UnitY;
        machine.Add<BoxCollider>(static box => box.Size = new(1.6f, 2, 1.6f));
        TrafficSystemVehicle car = new SceneObject("car").Add<TrafficSystemVehicle>();
        car.SetUp();
        car.EnterRoad(lane, 0);
        float nearest = 1000;
        for (int i = 0; i < 1500; i++)
        {
            // The car looks ahead on every seventh step, which is every 0.14 seconds, and has to
            // brake in time with what it saw last. 1500 steps make 30 seconds.
            if (i % 7 == 0) car.LookAhead();
            car.Drive(0.02f);
            car.Show();
            nearest = Math.Min(nearest, Vector3.Distance(car.Transform.Position, machine.Transform.Position));
        }
        // Measured between the two positions. Below 6 it has come too close; above 14 it has
        // stopped too early or didn't get there.
        Assert.InRange(nearest, 6, 14);
        Assert.True(car.StandsFor > 5);

        static Vector3 OnCircle(float degrees)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
            // Taking 1 from the cosine puts angle 0 at the junction itself, whatever the radius.
            return new(cos - 1, 0, sin);
        }
    }

    /// <summary>It was taken for pushed away, and stopped dead. The next one drove into it, and was flung into the air.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_car_drives_on_when_it_becomes_solid(int stepsInAFrame)
    {
        TrafficSystemVehicle car = new SceneObject("car").Add<TrafficSystemVehicle>();
        car.SetUp();
        car.EnterRoad(new([junction, junction + new Vector3(0, 0, 300)], 70, static _ => KrEVOStage.EVO1), 10);
        // No frame runs in between, so the car has moved one or two steps ahead when it becomes
        // solid.
        for (int i = 0; i < stepsInAFrame; i++) car.Drive(Clock.Step);
        car.BecomeSolid(distanceToMachine: 44);
        float before = car.Transform.Position.Z;
        for (int i = 0; i < 50; i++)
        {
            car.Drive(Clock.Step);
            Frames(1);
        }
        Assert.False(car.IsLoose);
        // A car that stopped dead stays below 12 metres, and one that is flung forward goes beyond
        // 22.
        Assert.InRange(car.Transform.Position.Z - before, 12, 22);
    }

    /// <summary>The wind rolls balls of dry brush through the streets.</summary>
    [Theory]
    [InlineData(0.004f, false)]
    [InlineData(0.5f, true)]
    public void Only_what_weighs_something_pushes_a_car_off_its_lane(float tonnes, bool isPushed)
    {
        TrafficSystemVehicle car = new SceneObject("car").Add<TrafficSystemVehicle>();
        car.SetUp();
        car.EnterRoad(Lane(0), 10);
        car.BecomeSolid(distanceToMachine: 20);
        Body thing = new SceneObject("thing").Add<Body>(body =>
        {
            body.Mass = tonnes;
            body.UseGravity = false;
        });
        thing.Object.Add<BoxCollider>(static box => box.Size = new(0.8f, 0.8f, 0.8f));
        // The lane runs east, so the thing starts 4 metres to the side of the car and flies at its
        // flank. Without gravity it keeps its height until then.
        thing.Transform.Position = car.Transform.Position + new Vector3(0, 1, 4);
        Frames(1);
        thing.Velocity = new(0, 0, -8);
        Frames(40);
        // Below 3.9 it has moved towards the car, and above 0 it hasn't gone through to the other
        // side.
        Assert.InRange(thing.Transform.Position.Z - car.Transform.Position.Z, 0, 3.9f); // it has come as far as the car
        Assert.Equal(isPushed, car.IsLoose);
    }

    [Fact]
    public void Cars_keep_out_of_a_street_that_leads_only_to_a_building_site()
    {
        TrafficLane main = Lane(0);
        TrafficLane side = Lane(1);
        TrafficLane end = Lane(2);
        // From main one can stay on main, but side leads to end alone. Closing end therefore makes
        // side a trap, while main stays open.
        main.Next = [main, side];
        side.Next = [end];
        end.Next = [main];
        var network = new KrTrafficSystemRoadNetwork([main, side, end], []);
        // Nodes are blocked by their index in the network, so the index is looked up from the
        // node.
        int node = Array.IndexOf(network.trafficSystemNodes, end.Nodes[2]);
        network.BlockNode(node, "A");
        // Two sites hold the same node. It opens when both have let go, which is why side is still
        // closed after "A".
        network.BlockNode(node, "B");
        // IsOpen is worked out anew here; blocking and unblocking are each followed by this call
        // before the lanes are asked.
        network.Renew();
        Assert.Equal((true, false, false), (main.IsOpen, side.IsOpen, end.IsOpen));
        network.UnblockNode(node, "A");
        network.Renew();
        Assert.False(side.IsOpen);
        network.UnblockNode(node, "B");
        network.Renew();
        Assert.Equal((true, true, true), (main.IsOpen, side.IsOpen, end.IsOpen));
    }

    [Fact]
    public void People_turn_back_at_a_building_site()
    {
        var path = new KrPath([junction, junction + new Vector3(100, 0, 0)], 3);
        var spawner = new KrAgentSpawner([path]);
        // A width of 20 round 60 puts the near edge at 50 metres along the path.
        var site = new Bounds(junction + new Vector3(60, 0, 0), new(20, 10, 20));
        spawner.AddConstructionSiteBounds(site);
        KrAgent walker = new SceneObject("walker").Add<KrAgent>();
        walker.Begin(path, 5, new FastRandom(3));
        float east = 0;
        float west = 1000;
        for (int i = 0; i < 4000; i++)
        {
            walker.Move(0.1f, null, spawner.isPathPointBlocked);
            east = Math.Max(east, walker.Transform.Position.X - junction.X);
            west = Math.Min(west, walker.Transform.Position.X - junction.X);
        }
        // He must walk at least 40 metres and turn before 50. The other limit shows that he has
        // been at the beginning of the path, too.
        Assert.InRange(east, 40, 50);
        Assert.InRange(west, -1, 1);
    }

    private static TrafficLane Lane(int number) =>
        new([junction + new Vector3(0, 0, number * 20), junction + new Vector3(30, 0, number * 20)], 50, static _ => KrEVOStage.EVO1);

    /// <summary>For those who drive north.</summary>
    private static TrafficLight LightOf(TrafficLight.Phase phase) => Enumerable.Range(0, 38)
        .Select(static round => new TrafficLight(round, false, new KrPoint(junction, Quaternion.Identity), 3, []))
        .First(light => light.Now == phase);

    /// <summary>The front of the player's machine, which rolls at 20 km/h.</summary>
    private static SceneObject Front()
    {
        Body body = new SceneObject("body").Add<Body>();
        // 5.6 metres a second are 20.2 km/h.
        body.Velocity = new(0, 0, 5.6f);
        var front = new SceneObject("front", Driven.Object);
        // Only a centimetre deep, so the place of the front is nearly the place where it touches
        // the line.
        front.Add<BoxCollider>(static box => box.Size = new(1, 1, 0.01f));
        front.Transform.Position = junction - new Vector3(0, 0, 9);
        // The speed comes from the separate body, not from the machine, so moving the front by
        // hand doesn't change it.
        front.Add<KrRedLightCharger>(charger => charger.CachedRigidbody = body).HandleTriggerComponent(true);
        return front;
    }
}
