using GameCore.Tutorial;
using ThirdPartyServiceSystem;
using ThirdPartyServiceSystem.ThirdPartyServiceManager;
using VelnorHttpService;

namespace Game.Tests.Foundation;

public class StartUpTests : TestWorld
{
    sealed class Service(ServiceState outcome, ServiceFailProtocol protocol = ServiceFailProtocol.BlockGame)
        : AThirdPartyServiceController
    {
        public ServiceState Outcome = outcome;
        public int Starts;

        public override ServiceFailProtocol GetServiceFailProtocol() => protocol;

        public override void StartService()
        {
            Starts++;
            CurrentServiceState = Outcome;
        }

        public override void OnServiceFail(string serviceError) { }
        public override void OnServiceConnect() { }
    }

    const ServiceState Good = ServiceState.Connected, Bad = ServiceState.Failed, Never = ServiceState.Waiting;

    readonly SceneObject panel = new("Panel") { Active = false };
    int decisions;

    public StartUpTests() : base(new() { Arguments = ["--editor"] })
    {
        world.Run(() => GameProgram.Define(world));
        world.Scenes.Define("SplashScreen", () =>
            [new("Error") { new ServiceError { serviceErrorPanel = panel }, panel }]);
        world.Scenes.Load("SplashScreen");
        world.Step();
    }

    void Start(params ServiceBundle[] bundles) => world.Run(() =>
    {
        var manager = ThirdPartyServiceManager.Instance;
        manager.clientServiceBundles = bundles;
        manager.OnProtocolContinue.Add(() => decisions++);
        ThirdPartyServiceManager.TutorialCheckerCallback = TutorialManager.CheckTutorialAndEnter;
        ThirdPartyServiceManager.StartConnectionChecks();
    });

    bool IsOver
    {
        get
        {
            var over = false;
            world.Run(() => over = ThirdPartyServiceManager.ServiceCheckingTask.IsCompleted);
            return over;
        }
    }

    [Fact]
    public void Services_start_one_after_the_other_and_the_splash_is_seen_in_any_case()
    {
        var services = new[] { new Service(Good), new Service(Good), new Service(Good) };
        Start(new ServiceBundle([.. services]));
        foreach (var expected in new[] { "100", "110", "111" })
        {
            Assert.Equal(expected, string.Concat(services.Select(service => service.Starts)));
            Assert.Equal(0, decisions);
            world.Step();
        }
        Assert.Equal(1, decisions);
        Assert.False(IsOver);
        world.Time.Correct(world.Time.UtcNow.AddHours(-2)); // this device was ahead
        world.Advance(1.3);
        Assert.True(IsOver);
    }

    [Theory]
    [InlineData(ServiceFailProtocol.Continue, true)]
    [InlineData(ServiceFailProtocol.BlockGame, false)]
    public void A_failure_keeps_the_player_only_from_what_needs_the_service(ServiceFailProtocol protocol, bool goesOn)
    {
        Start(new ServiceBundle(new Service(Bad, protocol), new Service(Good)));
        world.Advance(3);
        Assert.Equal((goesOn, !goesOn), (IsOver, panel.Active));
    }

    [Fact]
    public void The_first_bundle_that_ends_decides()
    {
        var late = new Service(Good);
        Start(new ServiceBundle(new Service(Never), late), new ServiceBundle(new Service(Good)));
        world.Advance(3);
        Assert.Equal((1, 0, true), (decisions, late.Starts, IsOver));
    }

    [Fact]
    public void Trying_again_asks_every_service_anew()
    {
        var (login, last) = (new Service(Bad), new Service(Good));
        Start(new ServiceBundle(login, last));
        world.Advance(1);
        Assert.Equal(0, decisions);
        (login.Outcome, last.Outcome) = (Good, Never);
        world.Run(() => ServiceError.Instance.TryAgainButton());
        world.Advance(1);
        // what the last one said before no longer counts
        Assert.Equal((2, 2, 0), (login.Starts, last.Starts, decisions));
        last.CurrentServiceState = Good;
        world.Advance(3);
        Assert.Equal((1, true), (decisions, IsOver));
        world.Run(() => Assert.Equal(1, Preferences.Current.GetInt("ThirdPartyConnectionTryCount")));
    }

    [Theory]
    [InlineData("12", "12", true)]
    [InlineData("13", "12", false)]
    [InlineData("new", "12", false)]
    [InlineData(null, "12", false)]
    public void A_build_goes_on_with_backends_it_understands(string? theirs, string ours, bool goesOn)
    {
        using var player = new World();
        player.Run(() =>
        {
            GameProgram.Define(player);
            VersionSystem.VersionSettings.Instance.CompatibleServerVersion = ours;
            ThirdPartyServiceManager.CurrentServiceInfo = new() { ServerVersion = theirs };
            Assert.Equal(goesOn, ThirdPartyServiceManager.CheckVersion());
        });
    }
}
