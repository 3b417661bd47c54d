in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;  // black

void main() {
  vec3 color = min(texture(_From, uv).rgb, vec3(24.0));
  float light = max(color.r, max(color.g, color.b));
  pixel = vec4(color * smoothstep(1.6, 5.0, light), 1);
}
