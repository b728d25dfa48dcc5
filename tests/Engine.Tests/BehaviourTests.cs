/*
 * Runs small behaviour graphs written as JSON and checks when calculators work, how lost values
 * spread, how a selector moves on and what a broken graph reports. Read builds the graph with a
 * list as its owner, and the two node kinds defined here write into that list as they run. The
 * tests then set the parameter Wish, tick the graph and read the list as a record of what ran and
 * in which order.
 */
using Engine.Behaviour;

namespace Engine.Tests;

public sealed class BehaviourTests
{
    /// <summary>
    /// Keyed by the bare type name, which is what "Kind" says in the JSON. Two kinds of one name
    /// would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<string, Type> kinds = new[] { typeof(Double), typeof(Try) }.Concat(CommonNodes.Kinds)
        .ToDictionary(static kind => kind.Name);

    public sealed class Double : Calculator
    {
        public Input<float> value = new();
        public readonly Output<float> result = new();

        protected override void Calculate()
        {
            // A negative input clears the result instead of setting it; 1 gives 2. The line
            // "doubled" is added either way, so counting it counts the calculations.
            if (value.Or(0) < 0) result.Clear();
            else result.Set(2 * value.Or(0));
            ((List<string>)Graph.Owner).Add("doubled");
        }
    }

    /// <summary>Takes some ticks, and then succeeds if its value is more than 0.</summary>
    public sealed class Try : BehaviourAction
    {
        public string Name = "";
        public int Ticks;
        public Input<float> value = new();
        int left;

        protected override void OnEnter() => left = Ticks;
        protected override void OnEnd() => ((List<string>)Graph.Owner).Add($"{Name} ends");

        protected override Outcome OnExecute()
        {
            var found = value.Or(0);
            // The count is compared before it is lowered: with Ticks 2 the node runs on twice and
            // decides the third time, with Ticks 0 it decides at once.
            if (left-- > 0) return Outcome.Running;
            ((List<string>)Graph.Owner).Add($"{Name} {found}");
            return found > 0 ? Outcome.Success : Outcome.Failure;
        }
    }

    static (BehaviourGraph, List<string>) Read(string nodes)
    {
        var tale = new List<string>();
        return (new("test", $"{{ \"Parameters\": {{ \"Wish\": 0 }}, {nodes} }}", kinds, tale), tale);
    }

    [Fact]
    public void A_calculator_works_only_when_it_is_asked_and_something_has_changed()
    {
        var (graph, tale) = Read("""
            "Calculators": { "twice": { "Kind": "Double", "value": "Wish" }, "idle": { "Kind": "Double", "value": 3 } },
            "Do": [{ "Kind": "Repeat", "Do": [{ "Kind": "Try", "value": "twice" }, { "Kind": "Try", "value": "twice.result" }] }]
            """);
        graph["Wish"] = 1;
        for (var tick = 0; tick < 3; tick++) graph.Tick();
        // "idle" is asked for by no node, so it would add a second line if it were reckoned
        // unasked.
        Assert.Single(tale, "doubled");
        graph["Wish"] = 2;
        graph.Tick();
        Assert.Equal(2, tale.Count(static line => line == "doubled"));
        // A Try writes its value and then its end, so the value is last but one. Name is empty,
        // hence the leading blank.
        Assert.Equal(" 4", tale[^2]);
    }

    [Fact]
    public void What_is_known_no_more_is_forgotten_by_all_who_reckon_with_it()
    {
        var (graph, tale) = Read("""
            "Calculators": { "twice": { "Kind": "Double", "value": "Wish" }, "fourfold": { "Kind": "Double", "value": "twice" } },
            "Do": [{ "Kind": "Repeat", "Do": [{ "Kind": "Try", "value": "fourfold" }] }]
            """);
        graph["Wish"] = 1;
        graph.Tick();
        Assert.Contains(" 4", tale);
        // Wish 1 gave 2 and then 4. Now "twice" clears its result, "fourfold" falls back to 0, and
        // the Try finds 0 and not the old 4.
        graph["Wish"] = -1;
        graph.Tick();
        Assert.Contains(" 0", tale);
    }

    [Fact]
    public void A_selector_goes_on_where_a_condition_ends_a_running_part()
    {
        var (graph, tale) = Read("""
            "Calculators": { "wishes": { "Kind": "IsAtLeast", "value": "Wish", "limit": 1 } },
            "Do": [{ "Kind": "Repeat", "Do": [{ "Kind": "Selector", "Do": [
                { "Kind": "While", "condition": "wishes", "Do": [{ "Kind": "Try", "Name": "long", "Ticks": 9, "value": 1 }] },
                { "Kind": "Try", "Name": "short", "value": 1 }] }] }]
            """);
        graph["Wish"] = 1;
        graph.Tick();
        // The long node has nine ticks to wait, so it has written nothing yet.
        Assert.Empty(tale);
        graph["Wish"] = 0;
        graph.Tick();
        Assert.Equal(["long ends", "short 1", "short ends"], tale);
    }

    [Theory]
    [InlineData("\"Do\": [{ \"Kind\": \"Jump\" }]", "Jump")]
    [InlineData("\"Do\": [{ \"Kind\": \"Try\", \"Speed\": 1 }]", "Speed")]
    [InlineData("\"Do\": [{ \"Kind\": \"Try\", \"value\": \"nobody\" }]", "nobody")]
    [InlineData("\"Calculators\": {}", "test")]
    public void A_broken_graph_says_what_is_wrong(string nodes, string word) =>
        Assert.Contains(word, Assert.Throws<InvalidDataException>(() => Read(nodes)).Message, StringComparison.Ordinal);
}
