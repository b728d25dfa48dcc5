using Workbench;
using Workbench.Battle;
using Workbench.Economy;
using Workbench.Gallery;
using Workbench.Net;
using Workbench.Play;
using Workbench.Sounds;

var commands = new (string Name, string Help, Action<Arguments> Run)[]
{
    ("gallery", "NAME [--device phone|tall|tablet --language tr-TR] [--quality low|medium|high] [--units Ozuren,Drill --foe Knight]: opens a page in a window", Show.Open),
    ("shot", "NAME FILE.png [--size WxH] [--at SECONDS] [--pictures 12 --every 0.1 --columns 6], and as above: takes pictures; needs no display", Show.Shoot),
    ("sound", "FILE.wav [--for 75 --seed 1]: records what a scripted player hears from the menu into a battle, and measures it; FILE.wav CLIP ...: mixes clips",
        SoundBench.Run),
    ("play", "[FILE.png] [--battles 2 --every 20 --closely 0.2 --for 60 --width 360 --columns 8 --seed 1 --mode clash|capture --side near|far --newcomer yes|quick|wild --log all]: a scripted player taps and drags through whole battles; a film strip shows it; a quick newcomer wins the lessons at once, to see the menu after them; a wild one also taps everywhere there",
        PlayBench.Run),
    ("tour", "[FILE.png] [--device tablet --language tr-TR --width 360 --columns 8 --only POPUP]: a scripted finger walks through all pages and popups of the menu and taps every button; fails where something is wrong",
        TourBench.Run),
    ("duel", "FILE.png [--delay 0.04 --mode clash|capture --drop 20, and as above]: two scripted players fight each other on a real match server; the film strip shows both views. With --drop, one game crashes and its player comes back",
        DuelBench.Run),
    ("friends", "FILE.png [as above]: two scripted players become friends by a link, challenge each other, fight and come back; the film strip shows both views",
        FriendsBench.Run),
    ("range", "[FILE.png --every 0.3]: a scripted player clears the shooting range with each weapon, at 30 and at 144 frames a second; a film strip shows it",
        RangeBench.Run),
    ("events", "[as play]: lets a scripted newcomer play, then prints what the backend was told of him; 1 where something is missing",
        EventBench.Run),
    ("account", "[FILE.png and as play]: a scripted player links an account, and finds himself again on an empty profile; a film strip shows it",
        AccountBench.Run),
    ("wallet", "[FILE.png and as play]: a scripted player connects each kind of wallet, sends coins to a friend and signs out; a film strip shows it",
        WalletBench.Run),
    ("wallet-holder", "LINK --backend FILE --profile FOLDER: is the wallet program, with a scripted owner who approves everything", WalletHolder.Run),
    ("loop", "FILE.png [--kill yes|early --profile FOLDER, and as above]: a scripted player wins a chest, opens it, lets a card rise and meets it in the next battle; with --kill the backend dies in the battle, there early or later, and between any two steps",
        LoopBench.Run),
    ("spend", "[FILE.png] [--only shop|rewards|letters, and as above]: a scripted player buys one of each kind in the shop and takes every kind of reward, also twice at once and while the backend dies; 1 where ledger and screens don't agree",
        SpendBench.Run),
    ("net", "[--loss 0.05 --delay 0.05 --jitter 0.02]: two clients over a bad line; net measure: what it costs",
        NetBench.Run),
    ("content", "DIR: makes what is delivered: packs for a server (Content=DIR/packs), and a game without them (--assets DIR/assets)", ContentBench.Write),
    ("deliver", "FILE.png [--speed 2000000 --kill no --every 2]: a newcomer's way to the first battle with a game that has to fetch its content; the backend dies midway. Then what battles leave in memory",
        DeliverBench.Run),
    ("closed", "[FILE.png, and as play]: the backend closes for maintenance while the game starts, in the menu and in a battle; the player comes back each time",
        ClosedBench.Run),
    ("check", "finds missing assets and broken tables", _ => Check.Run()),
    ("skirmish", "3xKnight,Wasp 4xBarbarians [--seed 7 --level 3 --towers no --for 60 --trails FILE.svg]: two groups fight; skirmish measure: what it costs",
        SkirmishBench.Run),
    ("player", "[--kind free|pass|all --days 30 --matches 8 --skill 0.5 --seed 1 --duels 60]: lives through a month of players who never pay, buy the pass, or buy everything, with real battles; 1 where the economy misses its goals. --quick yes draws lots instead of fighting; --newcomers 20 tells how first battles go",
        MonthBench.Run),
    ("backend", "[--players 200 --channels 1000]: what it costs to serve many players at once", BackendMeasurements.Run),
    ("match", "[--mode clash|capture --seed 7 --level 3]: two simulated players play a match; prints what happens; --view window or FILE.png --at SECONDS: from above, with ways, ranges and targets; match --bots 0.2 0.8 --explain: two bots of such skills tell their reasons; match soak --hours 3: watches memory",
        MatchBench.Run),
    ("balance", "[--mode clash|capture --matches 400 --seed 1 --level 1]: plays many matches on all cores; prints how cards do; balance --bots 0.6 0.6: the same with equal bots; balance --bots [0.2 0.8]: how often better bots win (-1 is a simulated player, --follow lets the skill follow the match)",
        BalanceBench.Run),
    ("counters", "[--fights no]: writes how well each card answers each other one, from what they are and how they fight",
        CounterBench.Run),
    ("measure", "[game|backend|units|match|menu|collection]: shows what the engine costs and how the game does; or only how fast the game starts, what it holds and what it draws; or what many players cost on each database; or a battle with its picture; or a whole match; or the pages of the menu, or that of the cards", Measurements.Run),
};

var command = commands.FirstOrDefault(c => c.Name == args.FirstOrDefault());
if (command.Run is null)
{
    foreach (var (name, help, _) in commands) Console.WriteLine($"{name,-8} {help}");
    return 1;
}
try
{
    command.Run(new Arguments(args[1..]));
    return 0;
}
catch (Exception error) when (error is ArgumentException or InvalidOperationException or IOException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
