using Benchmarks;

// dotnet run -c Release --project tests/Benchmarks [names]
// Without names, all benchmarks run. With the word "briefly", they only check that they still work and keep to the limits that hold on any
// machine. With "long", attacks last ten minutes.
// A new benchmark is a class that implements IBenchmark. It is found automatically.
if (args is ["serve", ..])
    return EchoServer.Run();

BriefRun.IsOn = args.Contains("briefly");
if (args.Contains("long"))
    Siege.Duration = TimeSpan.FromMinutes(10);
args = [.. args.Where(word => word is not ("briefly" or "long"))];
var all = typeof(IBenchmark)
    .Assembly.GetTypes()
    .Where(type => type.IsClass && typeof(IBenchmark).IsAssignableFrom(type))
    .Select(type => (IBenchmark)Activator.CreateInstance(type)!)
    .OrderBy(benchmark => benchmark.Name)
    .ToList();
var chosen = args.Length == 0 ? all : all.Where(benchmark => args.Contains(benchmark.Name)).ToList();
if (chosen.Count == 0)
{
    Console.Error.WriteLine("No such benchmark. There are: " + string.Join(", ", all.Select(benchmark => benchmark.Name)));
    return 2;
}

var missed = 0;
foreach (var benchmark in chosen)
{
    var results = new Results();
    benchmark.Run(results);
    missed += results.Print(benchmark.Name);
}
return missed == 0 ? 0 : 1;
